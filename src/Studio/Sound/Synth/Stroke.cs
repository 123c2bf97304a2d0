namespace Twinsight.Studio.Sound.Synth;

/// <summary>A note ready to be mixed: the sound, when it begins, how loud it is on each side and in the room.</summary>
public readonly record struct Stroke(Instrument Instrument, int Pitch, double Start, double Length, double Touch, double Volume, double Pan, double Room);
