namespace Twinsight.Framework.Sound;

/// <summary>A sound source, and what it plays now. When that has ended the source is used for something else.</summary>
internal sealed class ExtendedAudioSource(SoundSource audioSource)
{
    public SoundSource AudioSource => audioSource;

    /// <summary>Null while it is idle.</summary>
    public string? SoundId { get; set; }

    public AudioCategory AudioCategory { get; set; }

    /// <summary>The frame in which it began.</summary>
    public long Began { get; set; }

    /// <summary>Called when it has played to its end, and not when it was stopped.</summary>
    public Action? Finished { get; set; }
}
