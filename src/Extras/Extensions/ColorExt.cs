using System.Globalization;
using Extensions;
using Quorvane.Extensions;

namespace glintforge;

/// <summary>Converts colours from and to hex text, and mixes them.</summary>
public static class ColorExt
{
    /// <summary>Parses a colour from six hex digits, with or without "#" or "0x" before them.</summary>
    public static SKColorF HexToColor(string hex)
    {
        var digits = hex.Replace("0x", "").Replace("#", "");
        float At(int start) => byte.Parse(digits.AsSpan(start, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture) / 255f;
        return new SKColorF(At(0), At(2), At(4));
    }

    /// <summary>Returns the colour as "#RRGGBBFF"; the colour's own alpha is ignored.</summary>
    public static string ColorToHex(this SKColorF color) =>
        $"#{(int)(color.Red * 255):X2}{(int)(color.Green * 255):X2}{(int)(color.Blue * 255):X2}{255:X2}";

    /// <summary>Returns the average of one or more colours.</summary>
    public static SKColorF CombineColors(params SKColorF[] aColors) => new(
        aColors.Average(color => color.Red),
        aColors.Average(color => color.Green),
        aColors.Average(color => color.Blue),
        aColors.Average(color => color.Alpha));
}

/// <summary>Rounds numbers for display.</summary>
public static class DoubleExt
{
    /// <summary>Rounds to a number of significant digits: 123456 with two digits becomes 120000. Halves are rounded away from zero.</summary>
    public static double RoundToSignificantDigits(this double d, int digits)
    {
        if (d == 0) return 0;
        int magnitude = (int)Math.Floor(Math.Log10(Math.Abs(d))) + 1;
        double scale = Math.Pow(10, magnitude);
        double rounded = scale * Math.Round(d / scale, digits, MidpointRounding.AwayFromZero);
        // Multiplying by the scale adds a floating-point error, which a second rounding removes. Math.Round accepts at most 15 decimals.
        int decimals = Math.Max(0, digits - magnitude);
        return decimals > 15 ? rounded : Math.Round(rounded, decimals, MidpointRounding.AwayFromZero);
    }
}

/// <summary>Empty; the helpers for enumerations are in <see cref="SystemEnumExt"/>.</summary>
public static class EnumExt;

/// <summary>The methods of <see cref="TransformExtension"/>, for code that calls them through this class.</summary>
public static class TransformUtility
{
    public static void DestroyChilds(Node transform) => transform.DestroyChilds();

    public static void SetActiveChilds(Node transform, bool active) => transform.SetActiveChilds(active);

    public static Vector2 GetSize(Node rectNode) => rectNode.GetSize();

    public static void SetLayerRecursively(Node transform, string layer) => transform.SetLayerRecursively(layer);

    public static List<Node> GetChilds(Node transform) => transform.GetChilds();

    public static List<Node> GetChildsAfter(Node transform, int index) => TransformExtension.GetChildsAfter(transform, index);

    public static List<Node> GetChildsBefore(Node transform, int index) => TransformExtension.GetChildsBefore(transform, index);

    public static List<Node> GetFirstChildsByTag(Node parent, string _tag) => parent.GetFirstChildsByTag(_tag);

    public static void SetX(Node transform, float value) => transform.SetX(value);

    public static void SetY(Node transform, float value) => transform.SetY(value);

    public static void SetZ(Node transform, float value) => transform.SetZ(value);

    public static void SetLocalX(Node transform, float value) => transform.SetLocalX(value);

    public static void SetLocalY(Node transform, float value) => transform.SetLocalY(value);

    public static void SetLocalZ(Node transform, float value) => transform.SetLocalZ(value);

    public static void SetLocalScaleX(Node transform, float value) => transform.SetLocalScaleX(value);

    public static void SetLocalScaleY(Node transform, float value) => transform.SetLocalScaleY(value);

    public static T FindOnParents<T>(Node transform) where T : class => transform.FindOnParents<T>();
}
