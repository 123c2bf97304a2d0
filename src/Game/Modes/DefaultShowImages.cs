using System.Globalization;

namespace Twinsight.Game;

/// <summary>Chooses which of a level's differences the player has to find, and hides the others.</summary>
public sealed class DefaultShowImages(TutorialSettings tutorialSettings, LevelProgressProvider levelProgress)
{
    public void Show(GameModeType gameMode, Level? level, IReadOnlyList<Sprite> clickableImages, int objToFind)
    {
        var names = clickableImages.Select(image => image.Node.Name).ToList();
        var chosen = clickableImages.Count <= objToFind ? names : OrderDifferences(gameMode, level, names).Take(objToFind).ToList();
        foreach (var image in clickableImages) image.Node.Active = chosen.Contains(image.Node.Name);
    }

    private IEnumerable<string> OrderDifferences(GameModeType gameMode, Level? level, List<string> names)
    {
        if (GameMode.Of(gameMode).IsTutorial) return tutorialSettings.ImagesAll;
        return level is { l: 1 } && TryOrder(names, out var ordered) ? ordered : ShuffleDifferences(gameMode, level, names);
    }

    /// <summary>Sorts the differences by the number at the end of their names, as some shipped levels have it; returns false if they have none.</summary>
    private static bool TryOrder(List<string> names, out IEnumerable<string> ordered)
    {
        ordered = names.OrderBy(name => NumberOf(name) ?? 0);
        return NumberOf(names[^1]) != null;
    }

    private static int? NumberOf(string name) =>
        int.TryParse(name.AsSpan(name.LastIndexOf('_') + 1), CultureInfo.InvariantCulture, out int number) ? number : null;

    /// <summary>Shuffles the differences. In a level in progress, those already found come first, then those that were still to be found.</summary>
    private IOrderedEnumerable<string> ShuffleDifferences(GameModeType gameMode, Level? level, List<string> names)
    {
        var saved = levelProgress.Service.AllObjects(level, gameMode);
        var drawn = names.ToArray();
        App.Current.Random.Shuffle(drawn);
        return drawn.OrderBy(name => saved.TryGetValue(name, out bool isFound) ? isFound ? 0 : 1 : 2);
    }
}
