namespace Twinsight.Workshop.Levels.Maker;

/// <summary>What a drawing can put on or show besides itself, and which of that has no room beside another.</summary>
internal static class Parts
{
    public const string Shown = "inline", Hidden = "none";

    /// <summary>Where each of these parts is.</summary>
    /// <param name="all">Every part of the drawing: each is looked at without the others, which may cover it.</param>
    public static Dictionary<string, Silhouette> AreasOf(Painter painter, Put put, IEnumerable<string> all, IEnumerable<string> wanted)
    {
        string bare = put.Colours + string.Concat(all.Select(static name => $";{name}:{Hidden}"));
        return wanted.ToDictionary(static name => name,
            name => Silhouette.Between(painter, put with { Colours = bare }, put with { Colours = $"{bare};{name}:{Shown}" }));
    }

    /// <summary>Whether two parts take the same place. To a line belongs all that it goes around: two drawings in chalk hardly touch each other.</summary>
    public static bool AreRivals(Silhouette one, Silhouette other) => one.Filled().Overlaps(other.Filled());

    /// <summary>Two parts that a drawing shows at once although their lines run through each other; null when there are none.</summary>
    /// <remarks>What covers another part, as a hat does, hides it. Lines don't.</remarks>
    public static (string One, string Other)? Muddle(Painter painter, Put put)
    {
        var parts = painter.Variables(put).Where(static part => part.Value is Shown or Hidden).ToDictionary();
        string[] shown = [.. parts.Keys.Where(name => parts[name] == Shown)];
        if (shown.Length < 2) return null;
        var areas = AreasOf(painter, put, parts.Keys, shown);
        foreach (var (i, one) in shown.Index())
            foreach (string other in shown[(i + 1)..])
                if (areas[one].IsOutline && areas[other].IsOutline && areas[one].Touches(areas[other]) && AreRivals(areas[one], areas[other]))
                    return (one, other);
        return null;
    }
}
