using System.Globalization;

namespace glintforge;

/// <summary>Colours as texts, and mixed.</summary>
public static class ColorExt
{
    /// <summary>The colour of six digits, with or without "#" or "0x" before them.</summary>
    public static SKColorF HexToColor(string hex)
    {
        var digits = hex.Replace("0x", "").Replace("#", "");
        float At(int start) => byte.Parse(digits.Substring(start, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture) / 255f;
        return new SKColorF(At(0), At(2), At(4));
    }

    /// <summary>Eight digits, of which the last two are always FF: the alpha is left out.</summary>
    public static string ColorToHex(this SKColorF color) =>
        $"#{(int)(color.Red * 255):X2}{(int)(color.Green * 255):X2}{(int)(color.Blue * 255):X2}{255:X2}";

    /// <summary>The mean of one colour or more.</summary>
    public static SKColorF CombineColors(params SKColorF[] aColors) => new(
        aColors.Average(color => color.Red),
        aColors.Average(color => color.Green),
        aColors.Average(color => color.Blue),
        aColors.Average(color => color.Alpha));
}
