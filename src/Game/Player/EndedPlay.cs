namespace Twinsight.Game;

/// <summary>Stores which level or picture was finished last, until its progress has been deleted from the disk.</summary>
/// <remarks>
/// Progress is stored in a separate file that is written later than the preferences. This value is saved in the preferences together
/// with the win. If the program ends before the file is written, the next start uses the value to delete the outdated progress.
/// </remarks>
/// <param name="key">The key of the value in the preferences.</param>
internal sealed class EndedPlay(string key)
{
    private Routine? _forgetting;

    private static Preferences Saved => App.Current.Preferences;

    /// <summary>The id of the progress record to delete if it still exists; null if there is none.</summary>
    public int? Record => Saved.Has(key) ? Saved.GetInt(key) : null;

    /// <summary>Stores that the play with this progress record has ended. The caller deletes the record in the same frame.</summary>
    public void Note(int record)
    {
        Saved.SetInt(key, record);
        _forgetting?.Stop();
        _forgetting = App.Current.Routines.Run(ForgetWhenGone());
    }

    /// <summary>Removes the note about a record, because new progress is about to be saved under the same id.</summary>
    public void Forget(int record)
    {
        if (Record != record) return;
        Saved.Delete(key);
        // Files are written in the order in which they are saved, so this has to be saved before the new progress.
        Saved.Save();
    }

    /// <remarks>Older versions of the program ignore the value. If it were kept longer, new progress made there would be deleted.</remarks>
    private IEnumerator<Wait> ForgetWhenGone()
    {
        do yield return Wait.Seconds(1);
        while (!App.Current.Saves.AreDone);
        Saved.Delete(key);
    }
}
