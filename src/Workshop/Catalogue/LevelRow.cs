using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>Made levels beside the ladder, as days, goals and events need them: a row and a number give a level, always the same one.</summary>
/// <remarks>
/// A row shows its pictures always in the same order, so the next is the one that was away for longest. When one comes again,
/// it has other differences and is turned as in a mirror; those of another row are different too.
/// </remarks>
/// <param name="pictures">In the order of the ladder, on which the hours of a place are far apart.</param>
public sealed class LevelRow(string name, IReadOnlyList<LevelSource> pictures)
{
    // Seeds in a row share their differences out among them, so many at a time. The first ones are the ladder's.
    private const uint SeedsInRow = 25, Rows = 100_000_000, Ladder = 10_000;

    /// <summary>No level that players meet has this seed, or a higher one.</summary>
    public const uint FirstFree = (Ladder + Rows) * SeedsInRow;

    /// <param name="number">From 0 on.</param>
    public LevelSource Level(int number, float difficulty)
    {
        var (round, place) = Math.DivRem(number, pictures.Count);
        return pictures[place] with
        {
            IsMirrored = (Stir.Text($"{name} {place}") + (uint)round) % 2 == 0,
            Seed = (int)((Ladder + Stir.Text(name) % Rows) * SeedsInRow + (uint)round),
            Difficulty = difficulty,
        };
    }
}
