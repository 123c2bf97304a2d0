namespace Twinsight.Game;

/// <summary>Remembers which begun level or picture has ended last, until the disk has forgotten what was found in it.</summary>
/// <remarks>
/// Begun ones lie in a file of their own, which a win reaches later than the saved values. This is saved with the win, in one piece:
/// whoever ends the program between the two finds the level won, and not one that lacks a single click.
/// </remarks>
/// <param name="key">Under which it is saved.</param>
internal sealed class EndedPlay(string key)
{
    private Routine? _forgetting;

    private static Preferences Saved => App.Current.Preferences;

    /// <summary>The key of its record, which is to be forgotten if it is still there; null when there is none.</summary>
    public int? Record => Saved.Has(key) ? Saved.GetInt(key) : null;

    /// <summary>A play has ended. Its record is forgotten in this frame.</summary>
    public void Note(int record)
    {
        Saved.SetInt(key, record);
        _forgetting?.Stop();
        _forgetting = App.Current.Routines.Run(ForgetWhenGone());
    }

    /// <summary>What is saved under a record from now on counts again.</summary>
    public void Forget(int record)
    {
        if (Record != record) return;
        Saved.Delete(key);
        // Before the record itself: the disk gets both in their order.
        Saved.Save();
    }

    /// <remarks>An older program knows nothing of this: what is begun there would be taken for what has ended here.</remarks>
    private IEnumerator<Wait> ForgetWhenGone()
    {
        do yield return Wait.Seconds(1);
        while (!App.Current.Saves.AreDone);
        Saved.Delete(key);
    }
}
