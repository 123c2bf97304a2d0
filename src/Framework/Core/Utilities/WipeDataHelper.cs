namespace Twinsight.Framework.Core;

/// <summary>Deletes the player's data.</summary>
public static class WipeDataHelper
{
    /// <summary>Deletes all preferences and all files in the data folder, but not the folder itself.</summary>
    /// <remarks>Code that is still running can save data again afterwards. Use <see cref="Files.WipeAtEnd"/> to prevent that.</remarks>
    public static void WipeAllData()
    {
        var app = App.Current;
        app.Preferences.DeleteAll();
        app.Preferences.Save();
        app.Saves.Finish();
        app.Files.Wipe();
    }
}
