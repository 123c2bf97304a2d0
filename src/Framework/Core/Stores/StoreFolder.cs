namespace Twinsight.Framework.Core;

/// <summary>Finds the files of a store, and only those.</summary>
internal static class StoreFolder
{
    /// <summary>The file of a name, or of a full path, that lies inside the folder; any other is an error.</summary>
    public static string PathOf(string folder, string name)
    {
        var relative = Path.IsPathRooted(name) ? Path.GetRelativePath(folder, name) : name;
        return Files.Resolve(folder, relative)
            ?? throw new ArgumentException($"'{name}' is no file of the store in '{folder}', so nothing is read or written.", nameof(name));
    }
}
