
namespace Twinsight.LiveOps;

/// <summary>Puts the texts that an event brings before those of the game, as long as the event lasts. Every label finds them by their keys.</summary>
public static class LiveOpsLocalization
{
    private static readonly PerApp<List<LiveOpsLocalizationProvider>> Registered = new();

    private static List<LiveOpsLocalizationProvider> Providers => Registered.Value ??= [];

    /// <summary>Takes the texts of an event.</summary>
    public static void RegisterSettings(LiveOpsLocalizationSettings? settings)
    {
        if (settings == null || LocalizationController.Instance is not { } texts) return;
        var provider = new LiveOpsLocalizationProvider(settings, texts);
        Providers.Add(provider);
        texts.AddTexts(provider.Find);
    }

    public static void UnregisterSettings(LiveOpsLocalizationSettings? settings)
    {
        if (settings == null) return;
        foreach (var provider in Providers.FindAll(provider => provider.Settings == settings))
        {
            Providers.Remove(provider);
            provider.Unload();
            LocalizationController.Instance?.RemoveTexts(provider.Find);
        }
    }

    /// <summary>The text for a key, from the events or from the game.</summary>
    public static string GetTranslation([TextKeys] string key) => LocalizationController.Instance?.GetValueByKey(key) ?? key;

    /// <inheritdoc cref="GetTranslation(string)"/>
    public static string GetTranslation(LiveOpsLKeys key) => GetTranslation(key.ToString());

    /// <summary>The key with a grade at its end if an event has words for that grade, such as "liveops_postcard_rewads_title_3"; else the key itself.</summary>
    public static string GetGradedKey(LiveOpsLKeys key, int grade)
    {
        string graded = $"{key}_{grade}";
        return Providers.Exists(provider => provider.Find(graded) != null) ? graded : key.ToString();
    }

    /// <summary>The font family that the last event brings for such texts; null for the game's own.</summary>
    public static string? GetFontAsset(LiveOpsFontStyle style) => Providers.LastOrDefault()?.GetFontAsset(style);

    /// <summary>The time that is left, such as "2d 05h"; ready to be shown as it is. Empty when it is over.</summary>
    public static string FormatTimer(TimeSpan span)
    {
        if (span < TimeSpan.Zero) return "";
        var (big, bigUnit, small, smallUnit) =
            span.TotalMinutes >= 24 * 60 ? (span.Days, LiveOpsLKeys.liveops_active_timer_d, span.Hours, LiveOpsLKeys.liveops_active_timer_h)
            : span.TotalMinutes >= 60 ? (span.Hours, LiveOpsLKeys.liveops_active_timer_h, span.Minutes, LiveOpsLKeys.liveops_active_timer_m)
            : (span.Minutes, LiveOpsLKeys.liveops_active_timer_m, span.Seconds, LiveOpsLKeys.liveops_active_timer_s);
        if (LocalizationController.Instance?.IsArabic() != true) return Numbers.Time(big, GetTranslation(bigUnit), small, GetTranslation(smallUnit));
        // Numbers and units stand in the other order there. Each is joined by itself, so that it stays beside its neighbour.
        bool ownDigits = Providers.LastOrDefault()?.Settings.UsePersianNumbers == true;
        return $"{Join(GetTranslation(smallUnit))}{Join($"{small:00}")} {Join(GetTranslation(bigUnit))}{Join($"{big}")}";

        string Join(string part) => ArabicText.Shape(part, ownDigits);
    }
}

/// <summary>Answers for one event's texts in whatever language is current.</summary>
internal sealed class LiveOpsLocalizationProvider(LiveOpsLocalizationSettings settings, ILocalizationController game)
{
    private readonly Dictionary<string, string> _texts = [];
    private string? _code;
    private LiveOpsLanguageSettings? _language;

    public LiveOpsLocalizationSettings Settings => settings;

    /// <summary>Null when the event has no text for the key.</summary>
    public string? Find(string key)
    {
        FollowLanguage();
        return _texts.GetValueOrDefault(key);
    }

    public string? GetFontAsset(LiveOpsFontStyle style)
    {
        FollowLanguage();
        return _language?.Fonts.Exists(font => font.FontStyle == style) == true ? FamilyOf(style) : null;
    }

    public void Unload()
    {
        foreach (var font in _language?.Fonts ?? []) Fonts.Remove(FamilyOf(font.FontStyle));
        _texts.Clear();
        _language = null;
    }

    private static string FamilyOf(LiveOpsFontStyle style) => $"Event {style}";

    /// <summary>Looked at with each text: labels may hear of a new language before anybody else.</summary>
    private void FollowLanguage()
    {
        string code = game.GetActual();
        if (_code == code) return;
        Unload();
        _code = code;
        // Whoever lacks both languages is better served with any than with none.
        _language = settings.GetLanguageSettings(code) ?? settings.GetLanguageSettings(game.GetDefault()) ?? settings.Languages.FirstOrDefault();
        foreach (var item in _language?.Table.Items ?? [])
        {
            if (item is { Key: { } key, Value: { } text } && !_texts.TryAdd(key, text))
                Log.Error($"[LiveOpsLocalization] duplicate key: {key} for language: {_language?.LangCode}");
        }
        foreach (var font in _language?.Fonts ?? [])
        {
            try
            {
                Fonts.Add(FamilyOf(font.FontStyle), 400, font.File);
            }
            catch (InvalidDataException e)
            {
                Log.Error($"[LiveOpsLocalization] no font for FontStyle: {font.FontStyle}", e);
            }
        }
    }
}
