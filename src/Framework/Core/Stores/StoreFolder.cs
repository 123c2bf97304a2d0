namespace Twinsight.Framework.Core;

/// <summary>Resolves file names in a store's folder.</summary>
internal static class StoreFolder
{
    /// <summary>Returns the full path of a file, given as a name or full path. Throws if the file is outside the folder.</summary>
    public static string PathOf(string folder, string name)
    {
        var relative = Path.IsPathRooted(name) ? Path.GetRelativePath(folder, name) : name;
        return Files.Resolve(folder, relative)
            ?? throw new ArgumentException($"'{name}' isn't a file inside the folder '{folder}', so nothing is read or written.", nameof(name));
    }
}
