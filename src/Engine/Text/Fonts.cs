using System.Text;
using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>The available fonts: those in the program's folder "fonts", and fonts added at runtime.</summary>
public static class Fonts
{
    /// <summary>The default font family, also used when another one is missing.</summary>
    public const string Standard = "Open Sans";

    private static readonly Dictionary<string, List<Face>> Families = new(StringComparer.OrdinalIgnoreCase) { [Standard] = LoadPackaged() };

    /// <summary>A counter that increases with every change of the fonts, so that texts know when to update their layout.</summary>
    internal static int Version { get; private set; }

    internal static FontMapper Mapper { get; } = new RegistryMapper();

    public static bool Has(string family) => Families.ContainsKey(family);

    /// <summary>Whether the fonts of the program or the computer have all letters of a text.</summary>
    public static bool CanWrite(string text)
    {
        var finder = new FallbackFonts();
        foreach (var letter in text.EnumerateRunes())
        {
            if (Rune.IsWhiteSpace(letter)) continue;
            if (finder.MatchCharacter(Standard, 400, 5, SKFontStyleSlant.Upright, [], letter.Value) is not { } typeface) return false;
            using var font = new SKFont(typeface);
            // Some systems return a font that doesn't have the letter either.
            if (!font.ContainsGlyph(letter.Value)) return false;
        }
        return true;
    }

    /// <summary>Adds a font from the content of a file, such as a download. Throws when it isn't a valid font.</summary>
    public static void Add(string family, int weight, ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        var typeface = SKTypeface.FromData(data)
            ?? throw new InvalidDataException($"The {file.Length} bytes for the font '{family}' aren't a font in a known format.");
        if (!Families.TryGetValue(family, out var faces)) Families[family] = faces = [];
        faces.RemoveAll(f => f.Weight == weight);
        faces.Add(new Face(weight, () => typeface));
        MarkChanged();
    }

    /// <summary>Removes an added font family. Texts that use it fall back to <see cref="Standard"/>.</summary>
    public static void Remove(string family)
    {
        if (family != Standard && Families.Remove(family)) MarkChanged();
    }

    /// <summary>Returns the face of a family with the nearest weight.</summary>
    internal static SKTypeface Find(string family, int weight)
    {
        var faces = Families.GetValueOrDefault(family) ?? Families[Standard];
        var best = faces[0];
        foreach (var face in faces)
            if (Math.Abs(face.Weight - weight) < Math.Abs(best.Weight - weight)) best = face;
        return best.Typeface;
    }

    /// <summary>Returns an added font that has a character, or null.</summary>
    internal static SKTypeface? FindWithCharacter(int character, int weight)
    {
        foreach (var family in Families.Keys)
        {
            var typeface = Find(family, weight);
            using var font = new SKFont(typeface);
            if (font.ContainsGlyph(character)) return typeface;
        }
        return null;
    }

    private static void MarkChanged()
    {
        Version++;
        FallbackFonts.ClearCache();
        App.Current.Redraw();
    }

    private static List<Face> LoadPackaged()
    {
        FontFallback.CharacterMatcher = new FallbackFonts();
        (string Name, int Weight)[] files = [("Light", 300), ("Regular", 400), ("Medium", 500), ("SemiBold", 600), ("Bold", 700), ("ExtraBold", 800)];
        var folder = Path.Combine(AppContext.BaseDirectory, "fonts");
        return [.. files.Select(f => new Face(f.Weight, () => Load(Path.Combine(folder, $"OpenSans-{f.Name}.ttf"))))];
    }

    private static SKTypeface Load(string file)
    {
        if (File.Exists(file) && SKTypeface.FromFile(file) is { } typeface) return typeface;
        Log.Error($"The font '{file}' is missing or damaged; a system font is used instead.");
        return SKTypeface.CreateDefault();
    }

    /// <summary>One weight of a font family, loaded when it is first used.</summary>
    private sealed class Face(int weight, Func<SKTypeface> load)
    {
        private SKTypeface? _typeface;

        public int Weight => weight;

        public SKTypeface Typeface => _typeface ??= load();
    }

    private sealed class RegistryMapper : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => Find(style.FontFamily, style.FontWeight);
    }
}
