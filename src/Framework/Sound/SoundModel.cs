namespace Twinsight.Framework.Sound;

/// <summary>A sound effect.</summary>
public sealed record SoundModel(string Id, params AudioClipModel[] AudioClipModels)
{
    /// <summary>How many may be heard at once; 0 for any number.</summary>
    public float MaxCountSameTime { get; init; }
}
