namespace Twinsight.Game;

/// <summary>Stores which level or picture was finished last, until its progress has been deleted from the disk.</summary>
/// <remarks>
/// Progress is stored in a separate file that is written later than the preferences. This value is saved in the preferences together
/// with the win. If the program ends before the file is written, the next start uses the value to delete the outdated progress.
/// </remarks>
/// <param name="key">The key of the value in the preferences.</param>
internal sealed class FinishedProgressMarker(string key)
{
    private Routine? _clearing;

    private static Preferences Saved => App.Current.Preferences;

    /// <summary>The id of the progress record to delete if it still exists; null if there is none.</summary>
    public int? RecordId => Saved.Has(key) ? Saved.GetInt(key) : null;

    /// <summary>Stores that the play with this progress record has ended. The caller deletes the record in the same frame.</summary>
    public void Set(int record)
    {
        Saved.SetInt(key, record);
        _clearing?.Stop();
        _clearing = App.Current.Routines.Run(ClearWhenSaved());
    }

    /// <summary>Removes the note about a record, because new progress is about to be saved under the same id.</summary>
    public void Clear(int record)
    {
        if (RecordId != record) return;
        Saved.Delete(key);
        // Files are written in the order in which they are saved, so this has to be saved before the new progress.
        Saved.Save();
    }

    /// <remarks>Older versions of the program ignore the value. If it were kept longer, new progress made there would be deleted.</remarks>
    private IEnumerator<Wait> ClearWhenSaved()
    {
        do yield return Wait.Seconds(1);
        while (!App.Current.Saves.HasWrittenAll);
        Saved.Delete(key);
    }
}
