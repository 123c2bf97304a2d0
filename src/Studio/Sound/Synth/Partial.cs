namespace Twinsight.Studio.Sound.Synth;

/// <summary>
/// One sine wave of an instrument's sound: its frequency as a multiple of the note's, its level, and the seconds
/// in which it fades by 60 dB at A4 (0: it lasts as long as the note). Side -1 or 1 puts it into one ear only.
/// </summary>
public readonly record struct Partial(double Ratio, double Level, double Fade = 0, int Side = 0);
