/*
 * Turns a language code into a font family by a switch over one shared settings object. That
 * object is built with its default values, so each language gets Engine.Fonts.Standard until a
 * property here is given another initial value.
 */
namespace Twinsight.Framework.UI.Kit;

/// <summary>The font family of each language. The properties are named after language codes such as "de-de".</summary>
public sealed record FontSettings
{
    public string en_us { get; init; } = Engine.Fonts.Standard;
    public string ru_ru { get; init; } = Engine.Fonts.Standard;
    public string de_de { get; init; } = Engine.Fonts.Standard;
    public string es_es { get; init; } = Engine.Fonts.Standard;
    public string es_419 { get; init; } = Engine.Fonts.Standard;
    public string fr_fr { get; init; } = Engine.Fonts.Standard;
    public string it_it { get; init; } = Engine.Fonts.Standard;
    public string pt_br { get; init; } = Engine.Fonts.Standard;
    public string ja_jp { get; init; } = Engine.Fonts.Standard;
    public string ko_kr { get; init; } = Engine.Fonts.Standard;
    public string zh_cn { get; init; } = Engine.Fonts.Standard;
    public string zh_tw { get; init; } = Engine.Fonts.Standard;
}

/// <summary>Returns the font family of a language; an unknown language gets the English one.</summary>
public static class FontSettingsUnility
{
    /// <summary>
    /// Built once, and its properties are init-only, so a font can't be exchanged later through
    /// this object.
    /// </summary>
    private static readonly FontSettings Settings = new();

    /// <summary>
    /// Codes must match exactly, with a hyphen and in lower case: "de-de" gives de_de, but "de",
    /// "de_de", "DE-DE" and null fall through to en_us, as does "en-us" itself.
    /// </summary>
    public static string GetRichFont(string? language) => language switch
    {
        "ru-ru" => Settings.ru_ru,
        "de-de" => Settings.de_de,
        "es-es" => Settings.es_es,
        "es-419" => Settings.es_419,
        "fr-fr" => Settings.fr_fr,
        "it-it" => Settings.it_it,
        "pt-br" => Settings.pt_br,
        "ja-jp" => Settings.ja_jp,
        "ko-kr" => Settings.ko_kr,
        "zh-cn" => Settings.zh_cn,
        "zh-tw" => Settings.zh_tw,
        _ => Settings.en_us,
    };
}
