namespace Twinsight.Studio.Sound.Score;

/// <summary>One written note: who plays it, when and how long in ticks, and how strongly.</summary>
public readonly record struct ScoreNote(int Part, int Start, int Length, int Pitch, double Accent, bool Written, Chord Chord)
{
    public int End => Start + Length;
}
