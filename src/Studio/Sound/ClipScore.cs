namespace Twinsight.Studio.Sound;

/// <summary>A clip that can be rendered: its name, its file below the output folder, and what its content depends on.</summary>
public sealed record ClipScore(string Name, string File, string Fingerprint, bool IsMusic, bool Loops, Func<int, Clip> Render);
