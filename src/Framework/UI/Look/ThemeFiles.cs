using System.Text.Json;

namespace Twinsight.Framework.UI.Themes;

/// <summary>Reads the themes that are installed with the program; their files are in art/themes.</summary>
/// <remarks>
/// Each feature has its own file in "keys" with the colours for its enum: {"Colors":
/// {"popup_title": "Ink", "popup_edge": "White 40 %", "popup_bg": ["FFF5E6", "2A1D49"]}}.
/// </remarks>
public static class ThemeFiles
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "themes");

    private static readonly JsonDocumentOptions Format = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    private static readonly JsonElement Themes = Open("themes");

    private static readonly Lazy<ThemesCatalog> Catalog = new(Load);

    internal static readonly ToneTable Tones = new(Open("tones"), Themes.GetArrayLength());

    /// <summary>A shared catalog for code that runs without a theme manager.</summary>
    internal static ThemesCatalog Shipped => Catalog.Value;

    /// <summary>Reads all themes, with the common keys, the tones and the keys of all features.</summary>
    public static ThemesCatalog Load()
    {
        var catalog = new ThemesCatalog();
        string[] features = [.. Directory.GetFiles(Path.Combine(Folder, "keys"), "*.json").Select(file => Path.GetFileNameWithoutExtension(file)).Order()];
        for (int theme = 0; theme < Themes.GetArrayLength(); theme++)
        {
            var (colors, sprites) = ReadKeys(Open("Common"), theme);
            catalog.Themes.Add(new ThemeSettings
            {
                ThemeName = Themes[theme].GetProperty("ThemeName").GetString() ?? "",
                DefaultStatusBarStyle = (StatusBarStyle)Themes[theme].GetProperty("DefaultStatusBarStyle").GetInt32(),
                AlternativeStatusBarStyle = (StatusBarStyle)Themes[theme].GetProperty("AlternativeStatusBarStyle").GetInt32(),
                CommonColors = colors,
                CommonSprites = sprites,
                Settings = [new ThemeSettingsTones(theme), .. features.Select(name => Read(name, Open("keys/" + name), theme))],
            });
        }
        return catalog;
    }

    /// <summary>Reads the colours and pictures of a feature for one theme.</summary>
    /// <param name="keys">The content of the feature's file.</param>
    public static ThemeStringKeysSetting Read(string feature, JsonElement keys, int theme)
    {
        var (colors, sprites) = ReadKeys(keys, theme);
        return new ThemeStringKeysSetting(feature, colors, sprites, []);
    }

    private static (List<ThemeDataColor> Colors, List<ThemeDataSprite> Sprites) ReadKeys(JsonElement keys, int theme)
    {
        List<ThemeDataColor> colors = [.. keys.GetProperty("Colors").EnumerateObject().Select(key => new ThemeDataColor(key.Name, Tones.Read(key.Value, theme)))];
        List<ThemeDataSprite> sprites = !keys.TryGetProperty("Sprites", out var plates) ? [] :
        [
            .. plates.EnumerateObject().Select(key => new ThemeDataSprite(
                key.Name, new RoundedPicture(Tones.Read(key.Value.GetProperty("Tone"), theme), key.Value.GetProperty("Corner").GetSingle()))),
        ];
        return (colors, sprites);
    }

    private static JsonElement Open(string name) => JsonElement.Parse(File.ReadAllBytes(Path.Combine(Folder, name + ".json")), Format);
}

/// <summary>A single-colour plate with round corners that can be stretched.</summary>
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
        paint.Color = _color.Multiply(color);
        paint.IsAntialias = true; // antialiasing is off while stretched pictures are drawn, but the corners must be smooth
        canvas.DrawRoundRect(new SKRect(0, 0, Size.X, Size.Y), _corner, _corner, paint);
        (paint.Color, paint.IsAntialias) = (color, smooth);
    }
}
