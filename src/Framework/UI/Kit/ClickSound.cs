namespace Twinsight.Framework.UI.Kit;

/// <summary>The sound of a click on anything in the interface; the game says how it is played.</summary>
public static class ClickSound
{
    /// <summary>Plays the game's sound "Click"; null while there is none.</summary>
    public static Action? Player { get; set; }

    public static void Play() => Player?.Invoke();
}
