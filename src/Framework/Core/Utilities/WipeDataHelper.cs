namespace Twinsight.Framework.Core;

/// <summary>Forgets the player.</summary>
public static class WipeDataHelper
{
    /// <summary>Deletes every preference and everything in the data folder, which itself stays.</summary>
    /// <remarks>Whoever still knows something can save it again; <see cref="Files.WipeAtEnd"/> leaves nobody to do so.</remarks>
    public static void WipeAllData()
    {
        var app = App.Current;
        app.Preferences.DeleteAll();
        app.Preferences.Save();
        app.Saves.Finish();
        app.Files.Wipe();
    }
}
