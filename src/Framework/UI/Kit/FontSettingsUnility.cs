namespace Twinsight.Framework.UI.Kit;

/// <summary>Finds the font family of a language; an unknown one gets that of English.</summary>
public static class FontSettingsUnility
{
    private static readonly FontSettings Settings = new();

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
