/*
 * Answers colour and picture keys from two lists, which Read fills from the theme file and then
 * compares with the enumerations. Lookups don't search the lists but dictionaries, built from them
 * at the first question.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>The base of a feature's theme settings; the two enumerations name its keys.</summary>
public abstract class ThemeSettingBase<TColorKey, TSpriteKey> : AbstractThemeSettingEnumBased
    where TColorKey : struct, Enum
    where TSpriteKey : struct, Enum
{
    private readonly List<ThemeDataColor> _colors;
    private readonly List<ThemeDataSprite> _sprites;
    /// <summary>
    /// Null until the first colour lookup, then kept; entries added to the list later don't reach
    /// it.
    /// </summary>
    private Dictionary<string, SKColor>? _colorsPerKey;
    private Dictionary<string, Picture>? _spritesPerKey;

    protected ThemeSettingBase() : this([], []) { }

    protected ThemeSettingBase(List<ThemeDataColor> colors, List<ThemeDataSprite> sprites) => (_colors, _sprites) = (colors, sprites);

    /// <summary>
    /// ToDictionary throws on a duplicate key, so the keys in a list must be unique.
    /// </summary>
    public override bool GetColor(string key, out SKColor color) =>
        (_colorsPerKey ??= _colors.ToDictionary(c => c.Key, c => c.Value)).TryGetValue(key, out color);

    public override bool GetSprite(string key, out Picture? sprite) =>
        (_spritesPerKey ??= _sprites.ToDictionary(s => s.Key, s => s.Value)).TryGetValue(key, out sprite);

    /// <summary>
    /// Has to run before the first lookup, because it doesn't renew the dictionaries.
    /// </summary>
    internal override void Read(int theme)
    {
        ThemeFiles.Read(SettingName, theme, _colors, _sprites);
        Check<TColorKey>(_colors.ConvertAll(c => c.Key));
        Check<TSpriteKey>(_sprites.ConvertAll(s => s.Key));
    }

    /// <summary>
    /// Only warns about missing names; keys that the enumeration doesn't know pass unmentioned.
    /// </summary>
    private void Check<TKey>(List<string> keys) where TKey : struct, Enum
    {
        foreach (var name in Enum.GetNames<TKey>())
            if (!keys.Contains(name)) Log.Warn($"[ThemeManager] The theme file {SettingName}.json lacks the key '{name}'; what uses it keeps its colour.");
    }
}
