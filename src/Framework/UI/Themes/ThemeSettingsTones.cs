namespace Twinsight.Framework.UI.Themes;

/// <summary>The tones themselves, so that whatever takes a theme key can take a tone's name.</summary>
internal sealed class ThemeSettingsTones(int theme) : AbstractThemeSettingBase
{
    private static readonly Dictionary<string, Tone> Names = Enum.GetValues<Tone>().ToDictionary(t => t.ToString());

    public override string SettingName => "Tones";

    public override bool GetColor(string key, out SKColor color)
    {
        bool known = Names.TryGetValue(key, out var tone);
        color = known ? ThemeFiles.Tones.Of(tone, theme) : SKColor.Empty;
        return known;
    }

    public override bool GetSprite(string key, out Picture? sprite)
    {
        sprite = null;
        return false;
    }
}
