/*
 * Gives each language the engine's standard font unless an initializer sets another.
 * FontSettingsUnility reads these properties from one instance with the defaults, choosing by
 * code: "es-419" leads to es_419. A new language needs a property here and a case there, or it
 * gets the font of en_us.
 */
namespace Twinsight.Framework.UI.Kit;

/// <summary>The font family of each language, by codes such as "de-de".</summary>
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
