namespace Twinsight.Studio.Sound.Synth;

/// <summary>
/// The noise in an instrument's sound: a finger on a string, a brush, moving air. Its band glides from
/// <paramref name="From"/> to <paramref name="To"/> hertz while it fades by 60 dB in <paramref name="Fade"/> seconds.
/// </summary>
public sealed record Breath(double Level, double From, double To, double Width, double Attack, double Fade);
