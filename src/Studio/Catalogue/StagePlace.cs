namespace Twinsight.Studio;

/// <summary>Where a level of the ladder stands: in which stage, as the first of 0, and how many that stage has.</summary>
internal readonly record struct StagePlace(int Stage, int Place, int Length)
{
    // As the game's own settings have them; the last holds for all later stages too.
    private static readonly int[] Lengths = [5, 8, 10];

    public bool IsFirst => Place == 0;

    /// <param name="index">Counted from 0, the tutorial.</param>
    public static StagePlace Of(int index)
    {
        int stage = 0;
        while (index >= Lengths[Math.Min(stage, Lengths.Length - 1)]) index -= Lengths[Math.Min(stage++, Lengths.Length - 1)];
        return new StagePlace(stage + 1, index, Lengths[Math.Min(stage, Lengths.Length - 1)]);
    }
}
