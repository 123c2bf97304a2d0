using System.Text.Json;

namespace Twinsight.Framework.UI.Themes;

/// <summary>Reads the themes that came with the program, from the files of art/themes.</summary>
/// <remarks>A module's file gives each of its keys a tone: {"Colors": {"popup_title": "Ink"}}.</remarks>
public static class ThemeFiles
{
    private static readonly JsonDocumentOptions Format = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    private static readonly JsonElement Themes = Open("themes");

    internal static readonly ToneTable Tones = new(Open("tones"), Themes.GetArrayLength());

    /// <summary>A new catalog with the common keys, the tones and the keys of the interface's elements.</summary>
    public static ThemesCatalog Load()
    {
        var catalog = new ThemesCatalog();
        for (int theme = 0; theme < Themes.GetArrayLength(); theme++)
        {
            var settings = new ThemeSettings
            {
                ThemeName = Themes[theme].GetProperty("ThemeName").GetString() ?? "",
                DefaultStatusBarStyle = (StatusBarStyle)Themes[theme].GetProperty("DefaultStatusBarStyle").GetInt32(),
                AlternativeStatusBarStyle = (StatusBarStyle)Themes[theme].GetProperty("AlternativeStatusBarStyle").GetInt32(),
            };
            Read("Common", theme, settings.CommonColors, settings.CommonSprites);
            settings.Settings.Add(new ThemeSettingsTones(theme));
            catalog.Themes.Add(settings);
        }
        Add<ThemeSettingsUiElements>(catalog);
        return catalog;
    }

    /// <summary>Gives every theme the keys of a feature, from the file that is named after its setting.</summary>
    public static void Add<T>(ThemesCatalog catalog) where T : AbstractThemeSettingEnumBased, new()
    {
        for (int theme = 0; theme < catalog.Themes.Count; theme++)
        {
            var setting = new T();
            setting.Read(theme);
            catalog.Themes[theme]?.Settings.Add(setting);
        }
    }

    internal static void Read(string setting, int theme, List<ThemeDataColor> colors, List<ThemeDataSprite> sprites)
    {
        var keys = Open(setting);
        foreach (var key in keys.GetProperty("Colors").EnumerateObject())
            colors.Add(new(key.Name, Tones.Of(ToTone(key.Value), theme)));
        if (!keys.TryGetProperty("Sprites", out var plates)) return;
        foreach (var key in plates.EnumerateObject())
            sprites.Add(new(key.Name, new RoundedPicture(Tones.Of(ToTone(key.Value.GetProperty("Tone")), theme), key.Value.GetProperty("Corner").GetSingle())));
    }

    private static JsonElement Open(string name) =>
        JsonElement.Parse(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "themes", name + ".json")), Format);

    private static Tone ToTone(JsonElement name) => Enum.TryParse<Tone>(name.GetString(), out var tone)
        ? tone
        : throw new InvalidDataException($"The themes name a tone '{name}' that does not exist.");
}

/// <summary>A plate of one colour with round corners, made to be drawn in nine parts.</summary>
internal sealed class RoundedPicture : VectorPicture
{
    private readonly SKColor _color;
    private readonly float _corner;

    public RoundedPicture(SKColor color, float corner) : base(new Vector2(corner * 2 + 2))
    {
        (_color, _corner) = (color, corner);
        Border = new Vector4(corner);
    }

    protected override void Play(SKCanvas canvas, SKPaint paint)
    {
        var (color, smooth) = (paint.Color, paint.IsAntialias);
        paint.Color = _color.Times(color);
        paint.IsAntialias = true; // nine parts are cut at whole pixels, but the corners stay smooth
        canvas.DrawRoundRect(new SKRect(0, 0, Size.X, Size.Y), _corner, _corner, paint);
        (paint.Color, paint.IsAntialias) = (color, smooth);
    }
}
