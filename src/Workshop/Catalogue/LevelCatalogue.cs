using System.Text.Json;
using System.Text.Json.Serialization;
using Twinsight.Framework.Core;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>The game's levels in the order in which players get them, from the file catalogue.json beside the scenes.</summary>
public sealed class LevelCatalogue
{
    public const string FileName = "catalogue.json";

    private const int PremiumStep = 5;

    /// <summary>The very first level.</summary>
    public required TutorialLevel Tutorial { get; init; }

    /// <summary>The premium levels, which players buy with coins. They are offered between the levels of the ladder.</summary>
    public required IReadOnlyList<CatalogueLevel> Premium { get; init; }

    /// <summary>The levels of the ladder, from the one after the tutorial on.</summary>
    public required IReadOnlyList<CatalogueLevel> Ladder { get; init; }

    [JsonIgnore]
    public IEnumerable<CatalogueLevel> All => [Tutorial, .. Ladder, .. Premium];

    /// <summary>The levels that a new player gets before the first picture of the picture-pieces game. They come with the program.</summary>
    [JsonIgnore]
    public IReadOnlyList<CatalogueLevel> First => [Tutorial, Ladder[0]];

    /// <summary>Returns all levels in the order in which players get them, with a premium level before every fifth one of the ladder.</summary>
    public IEnumerable<CatalogueLevel> InOrder()
    {
        yield return Tutorial;
        int offered = 0;
        for (int i = 1; i <= Ladder.Count; i++)
        {
            if (i % PremiumStep == 0 && offered < Premium.Count) yield return Premium[offered++];
            yield return Ladder[i - 1];
        }
        while (offered < Premium.Count) yield return Premium[offered++];
    }

    /// <summary>
    /// Returns all drawn pictures that aren't reserved for a live event, in the order in which players first see them. Pictures that the ladder doesn't use
    /// come last.
    /// </summary>
    /// <remarks>
    /// A series of levels that follows this order more slowly than players advance on the ladder always shows what they haven't seen for longest.
    /// </remarks>
    public static List<LevelSource> PicturesInOrder(string levelsFolder)
    {
        var catalogue = Read(levelsFolder);
        var order = catalogue.InOrder().Select(static level => LevelSource.PictureOf(level.Name)).Distinct()
            .Index().ToDictionary(static met => met.Item, static met => met.Index);
        return
        [
            .. LevelSource.All(levelsFolder).Where(static picture => picture.Event.Length == 0)
                .OrderBy(picture => order.GetValueOrDefault(picture.Picture, int.MaxValue)),
        ];
    }

    /// <summary>Returns when players first see each place, from 0 for the first level's place up to 1.</summary>
    /// <remarks>At another hour, a place is a different picture, but it still looks familiar to players who have just seen it.</remarks>
    public static Dictionary<string, float> GetFirstAppearances(IReadOnlyList<LevelSource> inOrder)
    {
        string[] places = [.. inOrder.Select(static picture => picture.Place).Distinct()];
        return places.Index().ToDictionary(static place => place.Item, place => place.Index / (float)places.Length);
    }

    /// <summary>Reorders pictures so that they come from all parts of the ladder in turn, starting with some that new players haven't seen.</summary>
    /// <param name="inOrder">The pictures in the order in which players first see them.</param>
    public static List<LevelSource> Interleave(IReadOnlyList<LevelSource> inOrder)
    {
        // About the number of levels that players complete in a day.
        const int Step = 7;
        var met = GetFirstAppearances(inOrder);
        var spread = inOrder.Index().OrderBy(static picture => picture.Index % Step).ToList();
        int first = Math.Max(0, spread.FindIndex(picture => met[picture.Item.Place] >= 0.75f));
        return [.. spread[first..].Concat(spread[..first]).Select(static picture => picture.Item)];
    }

    public static LevelCatalogue Read(string levelsFolder)
    {
        string file = Path.Combine(levelsFolder, FileName);
        try
        {
            return JsonSerializer.Deserialize<LevelCatalogue>(File.ReadAllText(file), JsonFormat.Standard) ?? throw new JsonException("the file is empty");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"the catalogue {file} can't be read: {e.Message}", e);
        }
    }
}

/// <summary>An entry of the catalogue.</summary>
public record CatalogueLevel
{
    /// <summary>The folder of these levels on the content server.</summary>
    public const string Folder = "levels/";

    /// <summary>The level's name, in the format of <see cref="LevelSource.Parse"/>.</summary>
    public required string Name { get; init; }

    public required Difficulty Difficulty { get; init; }

    /// <summary>The number of differences that players have to find.</summary>
    public required int Differences { get; init; }

    /// <summary>The time limit for players who play against the clock.</summary>
    public required int Seconds { get; init; }

    /// <summary>The address by which the game requests the level.</summary>
    [JsonIgnore]
    public string Address => "/" + Folder + Name;
}

/// <summary>The level that teaches the game: a hand points to two of its differences.</summary>
public sealed record TutorialLevel : CatalogueLevel
{
    /// <summary>The name of the large difference that players tap first.</summary>
    public required string First { get; init; }

    /// <summary>The name of the small difference that players find by zooming in.</summary>
    public required string Zoomed { get; init; }
}

/// <summary>The difficulty that the game shows for a level.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<Difficulty>))]
public enum Difficulty
{
    Easy,
    Medium,
    Hard,
}
