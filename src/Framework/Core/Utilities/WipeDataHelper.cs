namespace Twinsight.Framework.Core;

/// <summary>Forgets the player.</summary>
public static class WipeDataHelper
{
    /// <summary>Deletes every preference and everything in the data folder, which itself stays.</summary>
    public static void WipeAllData()
    {
        App.Current.Preferences.DeleteAll();
        App.Current.Preferences.Save();
        var folder = new DirectoryInfo(ApplicationUtils.PersistentDirectory);
        foreach (var file in folder.GetFiles()) Delete(file);
        foreach (var inner in folder.GetDirectories()) Delete(inner);
    }

    private static void Delete(FileSystemInfo entry)
    {
        try
        {
            if (entry is DirectoryInfo folder) folder.Delete(recursive: true);
            else entry.Delete();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{entry.Name}' holds data of the player and could not be deleted; the rest goes.", e);
        }
    }
}
