namespace Twinsight.LiveOps;

/// <summary>Writes a label in the font that the event brings for such texts in the current language. Without one it keeps the game's.</summary>
public sealed class LiveOpsLocalizedFont(LiveOpsFontStyle style) : Component
{
    private LocalizationController? _texts;
    private RichFontsControllerBase? _fonts;
    private string? _given;
    private (string Family, int Weight) _own = ("", 0);

    protected override void OnStart()
    {
        // The label takes the game's font first, now and with each change.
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
        if (_given != null && text.Family == _given) (text.Family, text.Weight) = _own;
        _given = LiveOpsLocalization.GetFontAsset(style);
        if (_given == null) return;
        _own = (text.Family, text.Weight);
        (text.Family, text.Weight) = (_given, 400);
    }
}

/// <summary>Gives labels the fonts of events.</summary>
internal static class EventFonts
{
    public static Text InFont(this Text label, LiveOpsFontStyle style)
    {
        if (label.Node.Get<LiveOpsLocalizedFont>() == null) label.Node.Add(new LiveOpsLocalizedFont(style));
        return label;
    }
}
