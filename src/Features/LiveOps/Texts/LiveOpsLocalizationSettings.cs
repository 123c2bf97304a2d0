using System.Text.Json.Serialization;

namespace Twinsight.LiveOps;

/// <summary>The texts and fonts of an event, as defined in its localization pack.</summary>
public sealed class LiveOpsLocalizationSettings
{
    /// <summary>Whether Arabic shows numbers with its own digits.</summary>
    public bool UsePersianNumbers { get; init; }

    [JsonPropertyName("languages")]
    public List<LiveOpsLanguageSettings> Languages { get; init; } = [];

    /// <summary>Returns the texts for a language such as "pt-BR": an exact match, otherwise the same language of another country, otherwise null.</summary>
    public LiveOpsLanguageSettings? GetLanguageSettings(string code)
    {
        LiveOpsLanguageSettings? similar = null;
        foreach (var wanted in Split(code).Select(static part => new LocalizationCode(part)))
        {
            foreach (var language in Languages)
            {
                var codes = Split(language.LangCode.ToLowerInvariant());
                if (codes.Contains(wanted.FullCode)) return language;
                if (codes.Contains(wanted.LanguageCode)) similar ??= language;
            }
        }
        return similar;
    }

    private static string[] Split(string codes) => codes.Split([',', ';'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}

/// <summary>The texts and fonts of an event in one language.</summary>
public sealed class LiveOpsLanguageSettings
{
    /// <summary>One or more language codes, such as "pt,ptbr".</summary>
    public string LangCode { get; init; } = "";

    public List<LiveOpsFontAsset> Fonts { get; init; } = [];

    public LiveOpsLocalizationData Table { get; init; } = new();
}

/// <summary>A font of an event.</summary>
public sealed class LiveOpsFontAsset
{
    public LiveOpsFontStyle FontStyle { get; init; }

    /// <summary>The content of the font file. The pack's JSON names its entry in the pack.</summary>
    public byte[]? File { get; init; }
}

/// <summary>The font styles of an event's texts.</summary>
public enum LiveOpsFontStyle { DisplayBold, DisplaySemibold, DisplayRegular, Bold, Semibold, Regular }

/// <summary>The texts of one language.</summary>
public sealed class LiveOpsLocalizationData
{
    public List<LiveOpsLocalizationItem> Items { get; init; } = [];
}

/// <summary>A text with its key. Either may be missing in a pack.</summary>
public sealed record LiveOpsLocalizationItem(string? Key, string? Value, int Fonts = 0);

/// <summary>Converts a language code of the game, such as "pt-BR", to the format in the packs, such as "ptbr".</summary>
public readonly struct LocalizationCode
{
    public LocalizationCode(string code)
    {
        FullCode = string.Concat(code.ToLowerInvariant().Split(' ', '-', '_').Take(2));
        LanguageCode = FullCode.Length > 2 ? FullCode[..2] : FullCode;
    }

    public string FullCode { get; }

    /// <summary>The code without the country.</summary>
    public string LanguageCode { get; }
}
