using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>Made levels beside the ladder, as days, goals and events need them: a row and a number give a level, always the same one.</summary>
/// <remarks>
/// A row goes through its pictures like a shuffled pack of cards. When one comes again, it has other differences; those of
/// another row are different too.
/// </remarks>
/// <param name="pictures">Three at least.</param>
public sealed class LevelRow(string name, IReadOnlyList<LevelSource> pictures)
{
    // Seeds in a row share their differences out among them, so many at a time. The first ones are the ladder's.
    private const uint SeedsInRow = 25, Rows = 100_000_000, Ladder = 10_000;

    /// <param name="number">From 0 on.</param>
    public LevelSource Level(int number, float difficulty)
    {
        var (round, place) = Math.DivRem(number, pictures.Count);
        int[] order = Shuffled(round);
        if (round > 0 && IsSame(Shuffled(round - 1)[^1], order[0])) (order[0], order[1]) = (order[1], order[0]);
        return pictures[order[place]] with
        {
            IsMirrored = Stir.Text($"{name} {number}") % 2 == 0,
            Seed = (int)((Ladder + Stir.Text(name) % Rows) * SeedsInRow + (uint)round),
            Difficulty = difficulty,
        };
    }

    // Nobody wants the same picture twice in a row, so its other hours wait until all have had their turn.
    private int[] Shuffled(int round)
    {
        int[] order =
        [
            .. Enumerable.Range(0, pictures.Count).GroupBy(picture => pictures[picture].File)
                .SelectMany(hours => hours.OrderBy(Chance).Select(static (picture, turn) => (Picture: picture, Turn: turn)))
                .OrderBy(static hour => hour.Turn).ThenBy(hour => Chance(hour.Picture)).Select(static hour => hour.Picture),
        ];
        for (int i = 1; i < order.Length - 1; i++)
            if (IsSame(order[i - 1], order[i])) (order[i], order[i + 1]) = (order[i + 1], order[i]);
        return order;

        uint Chance(int picture) => Stir.Text($"{name} {round} {picture}");
    }

    private bool IsSame(int a, int b) => pictures[a].File == pictures[b].File;
}
