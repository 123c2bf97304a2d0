namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Finds the areas of a drawing's optional parts, and parts that can't be shown together.</summary>
internal static class OptionalParts
{
    public const string Shown = "inline", Hidden = "none";

    /// <summary>Returns the area of each of the wanted parts.</summary>
    /// <param name="all">All parts of the drawing. Each part is examined without the others, which may cover it.</param>
    public static Dictionary<string, Silhouette> AreasOf(Painter painter, Put put, IEnumerable<string> all, IEnumerable<string> wanted)
    {
        string bare = put.Colours + string.Concat(all.Select(static name => $";{name}:{Hidden}"));
        return wanted.ToDictionary(static name => name,
            name => Silhouette.OfDifference(painter, put with { Colours = bare }, put with { Colours = $"{bare};{name}:{Shown}" }));
    }

    /// <summary>Whether two parts occupy the same place. The area enclosed by a line counts too, because line drawings hardly touch each other.</summary>
    public static bool OccupySamePlace(Silhouette one, Silhouette other) => one.Filled().Overlaps(other.Filled());

    /// <summary>Returns two visible parts of a drawing whose lines cross; null if there are none.</summary>
    /// <remarks>Solid parts, such as a hat, hide what is behind them. Lines don't.</remarks>
    public static (string One, string Other)? FindCrossingParts(Painter painter, Put put)
    {
        var parts = painter.Variables(put).Where(static part => part.Value is Shown or Hidden).ToDictionary();
        string[] shown = [.. parts.Keys.Where(name => parts[name] == Shown)];
        if (shown.Length < 2) return null;
        var areas = AreasOf(painter, put, parts.Keys, shown);
        foreach (var (i, one) in shown.Index())
            foreach (string other in shown[(i + 1)..])
                if (areas[one].IsOutline && areas[other].IsOutline && areas[one].Touches(areas[other]) && OccupySamePlace(areas[one], areas[other]))
                    return (one, other);
        return null;
    }
}
