namespace Twinsight.Studio.Sound.Synth;

/// <summary>One rendered note. An instrument that sits in one place has the same samples on both sides.</summary>
public sealed record Tone(float[] Left, float[] Right);
