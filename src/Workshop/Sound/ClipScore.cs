namespace Twinsight.Workshop.Sound;

/// <summary>
/// A clip that can be rendered: its name, its file below the output folder, a fingerprint of all that its content depends on,
/// and the playlist of a piece of music (a sound effect has none). Render is told how many cores may help, and what stops them.
/// </summary>
public sealed record ClipScore(string Name, string File, string Fingerprint, string? Playlist, bool Loops, Func<ParallelOptions, Clip> Render)
{
    public bool IsMusic => Playlist != null;
}
