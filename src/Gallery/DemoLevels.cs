namespace Twinsight.Gallery;

/// <summary>The preview pictures of the game's first levels, which come with the program.</summary>
internal static class DemoLevels
{
    private static readonly PerApp<IReadOnlyList<Texture>> Colored = new(), Greys = new();
    private static readonly PerApp<Dictionary<(int Level, bool IsDark), Texture>> Inks = new();

    /// <summary>The coloured previews, in the order of the ladder.</summary>
    public static IReadOnlyList<Texture> ColoredPreviews => Colored.Value ??= DemoPictures.Previews();

    /// <summary>Returns a level's preview as menus draw it while the level is locked, in the current theme.</summary>
    public static Texture GetLockedPreview(int level)
    {
        var greys = Greys.Value ??= DemoPictures.Previews("gray");
        var inks = Inks.Value ??= [];
        var wanted = (level % greys.Count, Tones.IsDark);
        if (!inks.TryGetValue(wanted, out var inked)) inks.Add(wanted, inked = LockedPreviewTints.Print(greys[wanted.Item1], Tones.IsDark));
        return inked;
    }
}
