using System.Globalization;
using System.Text.RegularExpressions;

namespace Twinsight.Workshop.Levels;

/// <summary>Calculates with colours, and inserts the colours of a scene into the text of a drawing.</summary>
/// <remarks>
/// A drawing writes a colour as <c>var(--coat,#b5483a)</c>: a browser shows the fallback, and a scene can replace it. The same works for any attribute:
/// <c>display="var(--hat,none)"</c> is a part that <c>hat:inline</c> shows. If a scene only sets <c>coat</c>, then <c>coat-l</c> (light) and <c>coat-d</c>
/// (shade) are derived from it.
/// </remarks>
public static partial class Colours
{
    public static SKColor Parse(string text) => TryParse(text, out var colour) ? colour : throw new InvalidDataException($"'{text}' isn't a colour like #b5483a");

    public static bool TryParse(string text, out SKColor colour)
    {
        string digits = text.Trim().TrimStart('#');
        if (digits.Length is 3 or 4) digits = string.Concat(digits.Select(c => $"{c}{c}"));
        bool known = uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint v) && digits.Length is 6 or 8;
        // With eight digits the last two are the opacity.
        colour = digits.Length == 8 ? new SKColor((v >> 8) | (v << 24)) : new SKColor(v | 0xff000000);
        return known;
    }

    public static SKColor Mix(SKColor a, SKColor b, float t)
    {
        byte Channel(byte x, byte y) => (byte)Math.Clamp(x + (y - x) * t + 0.5f, 0, 255);
        return new SKColor(Channel(a.Red, b.Red), Channel(a.Green, b.Green), Channel(a.Blue, b.Blue), a.Alpha);
    }

    /// <summary>Parses <c>name:value;name:value</c>, the format of palettes and of the colours of a placed drawing.</summary>
    public static Dictionary<string, string> ParseList(string? list)
    {
        var values = new Dictionary<string, string>();
        foreach (string part in (list ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            int colon = part.IndexOf(':');
            if (colon <= 0) throw new InvalidDataException($"'{part.Trim()}' must have the form name:value");
            values[part[..colon].Trim()] = part[(colon + 1)..].Trim();
        }
        return values;
    }

    /// <summary>Returns the variables in a drawing's text, each with its fallback.</summary>
    public static IEnumerable<(string Name, string Fallback)> FindVariables(string svg) =>
        Variable().Matches(svg).Select(m => (m.Groups[1].Value, m.Groups[2].Value));

    /// <summary>Replaces all variables in a drawing's text, then applies the scene's tint and haze to every colour.</summary>
    /// <param name="lit">How much the drawing glows by itself: at 1, the tint isn't applied.</param>
    public static string Apply(string svg, IReadOnlyDictionary<string, string> colours, SceneLight light, float haze, float lit)
    {
        svg = Variable().Replace(svg, match =>
        {
            string name = match.Groups[1].Value;
            if (colours.TryGetValue(name, out string? value)) return value;
            if (name.EndsWith("-l") && colours.TryGetValue(name[..^2], out value)) return Text(Mix(Parse(value), light.Light, 0.34f));
            if (name.EndsWith("-d") && colours.TryGetValue(name[..^2], out value))
                return Text(Mix(Mix(Parse(value), SKColors.Black, 0.16f), light.Shade, 0.30f));
            return match.Groups[2].Success
                ? match.Groups[2].Value
                : throw new InvalidDataException($"the scene sets no colour '{name}', and the drawing has no default for it");
        });
        float tint = light.TintAmount * (1 - lit);
        return ColourAttribute().Replace(svg, match =>
        {
            var colour = Parse(match.Groups[1].Value);
            if (tint > 0) colour = Mix(colour, Multiply(colour, light.Tint), tint);
            if (haze > 0) colour = Mix(colour, light.Haze, haze);
            return $"\"{Text(colour)}\"";
        });
    }

    /// <summary>Makes the selected colours of a drawing white and all others black.</summary>
    public static string CreateMask(string svg, Func<SKColor, bool> isChosen) =>
        ColourAttribute().Replace(svg, match => isChosen(Parse(match.Groups[1].Value)) ? "\"#fff\"" : "\"#000\"");

    private static SKColor Multiply(SKColor a, SKColor b) =>
        new((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), a.Alpha);

    /// <summary>Formats a colour as drawings contain it.</summary>
    public static string Text(SKColor c) => c.Alpha == 255
        ? $"#{c.Red:x2}{c.Green:x2}{c.Blue:x2}"
        : $"#{c.Red:x2}{c.Green:x2}{c.Blue:x2}{c.Alpha:x2}";

    [GeneratedRegex(@"var\(--([a-z0-9-]+)\s*(?:,\s*([^()\s]+))?\s*\)")]
    private static partial Regex Variable();

    // A colour stands alone in its attribute: fill="#b5483a". References such as url(#id) and href="#id" are left alone.
    [GeneratedRegex("(?<=(?:fill|stroke|stop-color)=)\"(#[0-9a-fA-F]{3,8})\"")]
    private static partial Regex ColourAttribute();
}
