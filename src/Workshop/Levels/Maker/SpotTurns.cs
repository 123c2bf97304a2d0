namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Divides the spots where a place can have differences into turns, so that consecutive levels have their differences at other spots.</summary>
/// <remarks>
/// Each turn gets about the same number of spots in each field of the picture, at all hours. All things at one spot have the same turn. If a turn has too few
/// spots, its levels borrow some from the turn after next, which leaves the levels before and after unaffected.
/// </remarks>
public sealed class SpotTurns
{
    public const int Count = 4;

    /// <summary>The maximum distance between things at the same spot, such as a thing and its replacement.</summary>
    public const float SameSpot = 25;

    // The weight of an even distribution in each field, relative to the whole picture.
    private const int Field = 16;

    private readonly List<(SKPoint At, int Turn)> _spots = [];

    /// <param name="hours">For each hour, the position and field of everything that may differ.</param>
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

    /// <summary>Returns the turn of a spot, from 0. A level's turn follows from its seed.</summary>
    public int GetTurn(SKPoint at) => _spots[SpotAt(at)].Turn;

    /// <summary>Returns the index of the spot nearest to a position.</summary>
    public int SpotAt(SKPoint at) => _spots.Index().MinBy(spot => SKPoint.Distance(spot.Item.At, at)).Index;

    /// <summary>Whether levels with these turns may share their spots, because they never directly follow each other.</summary>
    public static bool MayShareSpots(int one, int other) => (one + other) % 2 == 0;

    public static int GetTurn(int seed) => (int)((uint)seed % Count);
}
