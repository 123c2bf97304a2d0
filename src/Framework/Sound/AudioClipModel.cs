namespace Twinsight.Framework.Sound;

/// <summary>One variant of a sound, or one piece of a playlist.</summary>
public sealed class AudioClipModel
{
    /// <summary>Null while it is still being made; until then nothing plays it.</summary>
    public Clip? AudioClip { get; set; }

    /// <summary>Below <see cref="MaxPitch"/>: each play has a pitch of its own between the two.</summary>
    public float MinPitch { get; init; } = 1;

    public float MaxPitch { get; init; } = 1;

    public float VolumeFactor { get; init; } = 1;
}
