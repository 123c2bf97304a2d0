using System.Globalization;
using System.Text.RegularExpressions;

namespace Twinsight.Workshop.Levels.Maker;

/// <summary>
/// Detects from a drawing whether a figure looks at the viewer: then both eyes have the same size. In profile there is only one, or the far one is smaller.
/// </summary>
internal static partial class GazeDetector
{
    /// <summary>The eye colour of all faces.</summary>
    public const string Eyes = "#2c2230";

    private const double Alike = 0.85;

    public static bool LooksAtViewer(string drawing)
    {
        if (ClosedEyes().IsMatch(drawing)) return true;
        var eyes = OpenEye().Matches(drawing).Select(eye => eye.Groups)
            .Select(eye => (X: Number(eye["x"]), Y: Number(eye["y"]), Width: Number(eye["width"]))).ToList();
        return eyes.Index().Any(one => eyes.Skip(one.Index + 1).Any(other =>
            Math.Abs(one.Item.Y - other.Y) <= 2 && Math.Abs(one.Item.X - other.X) > 2.5 * one.Item.Width
            && Math.Min(one.Item.Width, other.Width) >= Alike * Math.Max(one.Item.Width, other.Width)));
    }

    private static double Number(Group attribute) => attribute.Success ? double.Parse(attribute.Value, CultureInfo.InvariantCulture) : 0;

    [GeneratedRegex($"<(ellipse|circle)( cx=\"(?<x>[^\"]*)\")?( cy=\"(?<y>[^\"]*)\")? rx?=\"(?<width>[^\"]*)\"[^>]*fill=\"{Eyes}\"")]
    private static partial Regex OpenEye();

    // Matches closed eyes, which are two arcs of the same shape.
    [GeneratedRegex($"d=\"M[-0-9. ]+(?<arc>q[-0-9. ]+)M[-0-9. ]+\\k<arc>\" stroke=\"{Eyes}\"")]
    private static partial Regex ClosedEyes();
}
