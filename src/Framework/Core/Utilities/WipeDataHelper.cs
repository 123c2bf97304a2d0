namespace Twinsight.Framework.Core;

/// <summary>Deletes the player's data.</summary>
public static class WipeDataHelper
{
    /// <summary>Deletes all preferences, and everything in the data folder and the log folder.</summary>
    /// <remarks>Code that is still running can save data again afterwards. Use <see cref="Files.WipeAtEnd"/> to prevent that.</remarks>
    public static void WipeAllData()
    {
        var app = App.Current;
        app.Preferences.DeleteAll();
        app.Preferences.Save();
        app.Saves.Flush();
        app.Files.Wipe();
    }
}
