namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Shares out the spots of a place where something may differ: of two levels in a row, each has its differences elsewhere.</summary>
/// <remarks>
/// Every turn gets as many spots in each field of the picture as the others, at all hours. What stands at one spot has its turn together.
/// Where one turn's spots don't suffice, it takes some of the next but one, so that the levels before and after keep theirs.
/// </remarks>
public sealed class SpotTurns
{
    public const int Count = 4;

    /// <summary>So near to each other stand a thing and what may take its place.</summary>
    public const float SameSpot = 25;

    // What each field has counts more than what the whole picture has.
    private const int Field = 16;

    private readonly List<(SKPoint At, int Turn)> _spots = [];

    /// <param name="hours">All that may differ at each hour, with its field.</param>
    public SpotTurns(IReadOnlyList<IReadOnlyList<(SKPoint At, int Field)>> hours)
    {
        var spots = new List<(SKPoint At, int Field, HashSet<int> Hours)>();
        for (int hour = 0; hour < hours.Count; hour++)
            foreach (var (at, field) in hours[hour])
            {
                int known = spots.FindIndex(spot => SKPoint.Distance(spot.At, at) < SameSpot);
                if (known >= 0) spots[known].Hours.Add(hour);
                else spots.Add((at, field, [hour]));
            }
        var taken = new Dictionary<(int Hour, int Field, int Turn), int>();
        const int everywhere = -1;
        var inOrder = spots.OrderByDescending(spot => spot.Hours.Count).ThenBy(spot => spot.Field).ThenBy(spot => spot.At.X).ThenBy(spot => spot.At.Y);
        foreach (var (at, field, when) in inOrder)
        {
            int turn = Enumerable.Range(0, Count)
                .MinBy(t => when.Sum(hour => Field * taken.GetValueOrDefault((hour, field, t)) + taken.GetValueOrDefault((hour, everywhere, t))));
            _spots.Add((at, turn));
            foreach (int hour in when)
                foreach (int place in new[] { field, everywhere }) taken[(hour, place, turn)] = taken.GetValueOrDefault((hour, place, turn)) + 1;
        }
    }

    /// <summary>Whose turn a spot is, from 0 on; levels have theirs by their seeds.</summary>
    public int Of(SKPoint at) => _spots[SpotAt(at)].Turn;

    /// <summary>The number of the spot at which something stands.</summary>
    public int SpotAt(SKPoint at) => _spots.Index().MinBy(spot => SKPoint.Distance(spot.Item.At, at)).Index;

    /// <summary>Whether two levels that follow each other never share the spots of these turns.</summary>
    public static bool ArePartners(int one, int other) => (one + other) % 2 == 0;

    public static int Of(int seed) => (int)((uint)seed % Count);
}
