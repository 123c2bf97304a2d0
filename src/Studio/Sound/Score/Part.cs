using Twinsight.Studio.Sound.Synth;

namespace Twinsight.Studio.Sound.Score;

/// <summary>One player of a piece: an instrument, how loud it is, where it sits and how much of the room is heard around it.</summary>
public sealed record Part(string Name, Instrument Instrument, double Volume, double Pan, double Room);
