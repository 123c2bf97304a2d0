namespace Twinsight.Studio;

/// <summary>A level's position in its stage: the number of the stage, the index in it from 0, and the number of its levels.</summary>
internal readonly record struct StagePlace(int Stage, int Place, int Length)
{
    // The lengths of the stages, as in the game's settings; the last one also applies to all later stages.
    private static readonly int[] Lengths = [5, 8, 10];

    public bool IsFirst => Place == 0;

    /// <param name="index">The level's index on the ladder; 0 is the tutorial.</param>
    public static StagePlace Of(int index)
    {
        int stage = 0;
        while (index >= Lengths[Math.Min(stage, Lengths.Length - 1)]) index -= Lengths[Math.Min(stage++, Lengths.Length - 1)];
        return new StagePlace(stage + 1, index, Lengths[Math.Min(stage, Lengths.Length - 1)]);
    }
}
