using Twinsight.Studio.Sound.Synth;

namespace Twinsight.Studio.Sound.Score;

/// <summary>A sound effect: a handful of strokes, how long it lasts and how much louder or softer it is than the others.</summary>
public sealed record EffectScore(string Name, double Seconds, double Level, double Room, bool Loops, List<Stroke> Strokes);
