
namespace Twinsight.LiveOps;

/// <summary>Lets an event replace texts of the game while it is the current one.</summary>
public static class LiveOpsLocalization
{
    private static readonly PerApp<List<LiveOpsLocalizationProvider>> Registered = new();

    private static List<LiveOpsLocalizationProvider> Providers => Registered.Value ??= [];

    /// <summary>Adds the texts of an event.</summary>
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

    /// <summary>Returns the text for a key, from an event or from the game.</summary>
    public static string GetTranslation([TextKeys] string key) => LocalizationController.Instance?.GetValueByKey(key) ?? key;

    /// <inheritdoc cref="GetTranslation(string)"/>
    public static string GetTranslation(LiveOpsLKeys key) => GetTranslation(key.ToString());

    /// <summary>
    /// Returns the key with the quality appended, such as "liveops_postcard_rewads_title_3", if an event has a text for it; otherwise the key itself.
    /// </summary>
    public static string GetGradedKey(LiveOpsLKeys key, int grade)
    {
        string graded = $"{key}_{grade}";
        return Providers.Exists(provider => provider.Find(graded) != null) ? graded : key.ToString();
    }

    /// <summary>Returns the font family that the current event provides for a text style; null for the game's own.</summary>
    public static string? GetFontAsset(LiveOpsFontStyle style) => Providers.LastOrDefault()?.GetFontAsset(style);

    /// <summary>Returns the remaining time as text, such as "2d 05h"; empty when the time is over.</summary>
    public static string FormatTimer(TimeSpan span)
    {
        if (span < TimeSpan.Zero) return "";
        var (big, bigUnit, small, smallUnit) =
            span.TotalMinutes >= 24 * 60 ? (span.Days, LiveOpsLKeys.liveops_active_timer_d, span.Hours, LiveOpsLKeys.liveops_active_timer_h)
            : span.TotalMinutes >= 60 ? (span.Hours, LiveOpsLKeys.liveops_active_timer_h, span.Minutes, LiveOpsLKeys.liveops_active_timer_m)
            : (span.Minutes, LiveOpsLKeys.liveops_active_timer_m, span.Seconds, LiveOpsLKeys.liveops_active_timer_s);
        if (LocalizationController.Instance?.IsArabic() != true) return Numbers.Time(big, GetTranslation(bigUnit), small, GetTranslation(smallUnit));
        // In Arabic, numbers and units are in reverse order. Each part is shaped separately, so that the order is kept.
        bool ownDigits = Providers.LastOrDefault()?.Settings.UsePersianNumbers == true;
        return $"{Join(GetTranslation(smallUnit))}{Join($"{small:00}")} {Join(GetTranslation(bigUnit))}{Join($"{big}")}";

        string Join(string part) => ArabicText.Shape(part, ownDigits);
    }
}

/// <summary>Provides the texts of one event in the current language.</summary>
internal sealed class LiveOpsLocalizationProvider(LiveOpsLocalizationSettings settings, ILocalizationController game)
{
    private readonly Dictionary<string, string> _texts = [];
    private string? _languageCode;
    private LiveOpsLanguageSettings? _language;

    public LiveOpsLocalizationSettings Settings => settings;

    /// <summary>Returns the event's text for a key; null when there is none.</summary>
    public string? Find(string key)
    {
        ReloadIfLanguageChanged();
        return _texts.GetValueOrDefault(key);
    }

    public string? GetFontAsset(LiveOpsFontStyle style)
    {
        ReloadIfLanguageChanged();
        return _language?.Fonts.Exists(font => font.FontStyle == style) == true ? FamilyOf(style) : null;
    }

    public void Unload()
    {
        foreach (var font in _language?.Fonts ?? []) Fonts.Remove(FamilyOf(font.FontStyle));
        _texts.Clear();
        _language = null;
    }

    private static string FamilyOf(LiveOpsFontStyle style) => $"Event {style}";

    /// <summary>Reloads the texts if the language has changed. Checked for each text, because labels may react to the change first.</summary>
    private void ReloadIfLanguageChanged()
    {
        string code = game.GetActual();
        if (_languageCode == code) return;
        Unload();
        _languageCode = code;
        // If the event has neither the current nor the default language, use any other.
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
