namespace Twinsight.LiveOps;

/// <summary>Shows a label in the event's font for the current language, or in the game's font if the event has none.</summary>
public sealed class LiveOpsLocalizedFont(LiveOpsFontStyle style) : Component
{
    private LocalizationController? _texts;
    private RichFontsControllerBase? _fonts;
    private string? _eventFamily;
    private (string Family, int Weight) _gameFont = ("", 0);

    protected override void OnStart()
    {
        // The label must apply the game's font first, now and after each change.
        Node.Get<LocalizedRichComponent>()?.Start();
        (_texts, _fonts) = (LocalizationController.Instance, RichFontsControllerBase.Instance);
        if (_texts != null) _texts.OnLanguageChange += Apply;
        if (_fonts != null) _fonts.FontsUpdated += Apply;
        Apply();
    }

    protected override void OnDestroy()
    {
        if (_texts != null) _texts.OnLanguageChange -= Apply;
        if (_fonts != null) _fonts.FontsUpdated -= Apply;
    }

    private void Apply()
    {
        if (Node.Get<Text>() is not { } text) return;
        if (_eventFamily != null && text.Family == _eventFamily) (text.Family, text.Weight) = _gameFont;
        _eventFamily = LiveOpsLocalization.GetFontAsset(style);
        if (_eventFamily == null) return;
        _gameFont = (text.Family, text.Weight);
        (text.Family, text.Weight) = (_eventFamily, 400);
    }
}

/// <summary>Applies the fonts of events to labels.</summary>
internal static class EventFonts
{
    public static Text InFont(this Text label, LiveOpsFontStyle style)
    {
        if (label.Node.Get<LiveOpsLocalizedFont>() == null) label.Node.Add(new LiveOpsLocalizedFont(style));
        return label;
    }
}
