using System.Text.Json.Serialization;

namespace Twinsight.LiveOps;

/// <summary>The texts and fonts that an event brings, as its localization pack has them.</summary>
public sealed class LiveOpsLocalizationSettings
{
    /// <summary>Whether Arabic shows numbers with its own digits.</summary>
    public bool UsePersianNumbers { get; init; }

    [JsonPropertyName("languages")]
    public List<LiveOpsLanguageSettings> Languages { get; init; } = [];

    /// <summary>The texts for a language of the game, such as "pt-BR": those for exactly that, else for the same language elsewhere.</summary>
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

/// <summary>What an event says in one language.</summary>
public sealed class LiveOpsLanguageSettings
{
    /// <summary>One code or several, such as "pt,ptbr".</summary>
    public string LangCode { get; init; } = "";

    public List<LiveOpsFontAsset> Fonts { get; init; } = [];

    public LiveOpsLocalizationData Table { get; init; } = new();
}

/// <summary>A font of an event.</summary>
public sealed class LiveOpsFontAsset
{
    public LiveOpsFontStyle FontStyle { get; init; }

    /// <summary>The font file, named by its entry in the pack.</summary>
    public byte[]? File { get; init; }
}

/// <summary>What a text of an event is.</summary>
public enum LiveOpsFontStyle { DisplayBold, DisplaySemibold, DisplayRegular, Bold, Semibold, Regular }

/// <summary>The texts of one language.</summary>
public sealed class LiveOpsLocalizationData
{
    public List<LiveOpsLocalizationItem> Items { get; init; } = [];
}

/// <summary>A text and its key; a pack may lack either.</summary>
public sealed record LiveOpsLocalizationItem(string? Key, string? Value, int Fonts = 0);

/// <summary>A language as the game names it, "pt-BR", in the form in which packs do, "ptbr".</summary>
public readonly struct LocalizationCode
{
    public LocalizationCode(string code)
    {
        FullCode = string.Concat(code.ToLowerInvariant().Split(' ', '-', '_').Take(2));
        LanguageCode = FullCode.Length > 2 ? FullCode[..2] : FullCode;
    }

    public string FullCode { get; }

    /// <summary>Without the country.</summary>
    public string LanguageCode { get; }
}
