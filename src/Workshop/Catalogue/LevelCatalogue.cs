using System.Text.Json;
using System.Text.Json.Serialization;
using Twinsight.Framework.Core;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>Which levels the game has, and in what order players meet them: the file catalogue.json beside the scenes.</summary>
public sealed class LevelCatalogue
{
    public const string FileName = "catalogue.json";

    private const int PremiumStep = 5;

    /// <summary>The very first level.</summary>
    public required TutorialLevel Tutorial { get; init; }

    /// <summary>Offered between those of the ladder, against coins.</summary>
    public required IReadOnlyList<CatalogueLevel> Premium { get; init; }

    /// <summary>The main road, from the level after the tutorial on.</summary>
    public required IReadOnlyList<CatalogueLevel> Ladder { get; init; }

    [JsonIgnore]
    public IEnumerable<CatalogueLevel> All => [Tutorial, .. Ladder, .. Premium];

    /// <summary>Those that a new player meets before the first picture in pieces. They come with the program.</summary>
    [JsonIgnore]
    public IReadOnlyList<CatalogueLevel> First => [Tutorial, Ladder[0]];

    /// <summary>All levels as a player comes across them: with a premium one before every fifth of the others.</summary>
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

    /// <summary>All drawn pictures but those of a live event, in the order in which players first meet them; those that the ladder lacks come last.</summary>
    /// <remarks>Whoever goes on in this order, more slowly than players climb, shows what they have not seen for longest.</remarks>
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

    /// <summary>When players first meet each place: from 0, for the first level's, to 1.</summary>
    /// <remarks>At another hour it is another picture, but whoever has just been there feels that he has seen it.</remarks>
    public static Dictionary<string, float> WhenMet(IReadOnlyList<LevelSource> inOrder)
    {
        string[] places = [.. inOrder.Select(static picture => picture.Place).Distinct()];
        return places.Index().ToDictionary(static place => place.Item, place => place.Index / (float)places.Length);
    }

    /// <summary>Pictures from all parts of the ladder in turn, of which a new player has not seen the first ones.</summary>
    /// <param name="inOrder">In the order in which players first meet them.</param>
    public static List<LevelSource> Spread(IReadOnlyList<LevelSource> inOrder)
    {
        // About as many levels as players climb in a day.
        const int Step = 7;
        var met = WhenMet(inOrder);
        var spread = inOrder.Index().OrderBy(static picture => picture.Index % Step).ToList();
        int first = Math.Max(0, spread.FindIndex(picture => met[picture.Item.Place] >= 0.75f));
        return [.. spread[first..].Concat(spread[..first]).Select(static picture => picture.Item)];
    }

    public static LevelCatalogue Read(string levelsFolder)
    {
        string file = Path.Combine(levelsFolder, FileName);
        try
        {
            return JsonSerializer.Deserialize<LevelCatalogue>(File.ReadAllText(file), JsonFormat.Standard) ?? throw new JsonException("it is empty");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"the catalogue {file} cannot be read: {e.Message}", e);
        }
    }
}

/// <summary>One line of the catalogue.</summary>
public record CatalogueLevel
{
    /// <summary>Where all levels lie on the content server.</summary>
    public const string Folder = "levels/";

    /// <summary>As <see cref="LevelSource.Parse"/> reads it.</summary>
    public required string Name { get; init; }

    public required Difficulty Difficulty { get; init; }

    /// <summary>How many of the level's differences are to be found.</summary>
    public required int Differences { get; init; }

    /// <summary>The time for those who play against the clock.</summary>
    public required int Seconds { get; init; }

    /// <summary>By which the game knows the level.</summary>
    [JsonIgnore]
    public string Address => "/" + Folder + Name;
}

/// <summary>The level that teaches the game: a hand points at two of its differences.</summary>
public sealed record TutorialLevel : CatalogueLevel
{
    /// <summary>Name of the large difference that is to be tapped first.</summary>
    public required string First { get; init; }

    /// <summary>Name of the small one that is found by zooming in.</summary>
    public required string Zoomed { get; init; }
}

/// <summary>How hard a level is said to be.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<Difficulty>))]
public enum Difficulty
{
    Easy,
    Medium,
    Hard,
}
