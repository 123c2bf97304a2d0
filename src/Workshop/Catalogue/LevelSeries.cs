using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>
/// A series of generated levels outside the ladder, for the daily challenge, today's goals and events. A number in a series always gives the same level.
/// </summary>
/// <remarks>
/// The pictures always have the same order, so the next one is the one not shown for longest. When a picture returns, it has other differences and is mirrored
/// compared with the last time. Other series have other differences too.
/// </remarks>
/// <param name="pictures">The pictures in the order of the ladder, where the hours of a place are far apart.</param>
public sealed class LevelSeries(string name, IReadOnlyList<LevelSource> pictures)
{
    // Groups of consecutive seeds share the possible differences of a picture. The lowest seeds are reserved for the ladder.
    private const uint SeedsPerSeries = 25, SeriesCount = 100_000_000, Ladder = 10_000;

    /// <summary>The lowest seed that no level for players uses; all higher ones are unused too.</summary>
    public const uint FirstFree = (Ladder + SeriesCount) * SeedsPerSeries;

    /// <param name="number">The number in the series, from 0.</param>
    public LevelSource Level(int number, float difficulty)
    {
        var (round, place) = Math.DivRem(number, pictures.Count);
        return pictures[place] with
        {
            IsMirrored = (StableHash.Text($"{name} {place}") + (uint)round) % 2 == 0,
            Seed = (int)((Ladder + StableHash.Text(name) % SeriesCount) * SeedsPerSeries + (uint)round),
            Difficulty = difficulty,
        };
    }
}
