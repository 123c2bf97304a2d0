namespace Twinsight.Workshop.Sound;

/// <summary>
/// A clip that can be rendered: its name, its file below the output folder, a hash of everything on which its content depends, and the playlist of a piece of
/// music (null for a sound effect). The options for Render limit the number of cores and can cancel it.
/// </summary>
public sealed record ClipScore(string Name, string File, string Fingerprint, string? Playlist, bool Loops, Func<ParallelOptions, Clip> Render)
{
    public bool IsMusic => Playlist != null;
}
