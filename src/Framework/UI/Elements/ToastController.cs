/*
 * Shows, hides and recolours one toast card whose parts are handed in when it is built. OnInit
 * must come first, because it stores the settings that texts, colours and clicks are read from,
 * and the resting offset that slides start from or end at. PlayShow then prepares width, text and
 * colours and slides the card down while fading it in; PlayHide runs the reverse and deactivates
 * the node. The two sequence fields tell both methods what is still running, so a new call
 * replaces an unfinished slide.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>A toast: a message that slides in from the top of the screen, such as a warning or the privacy notice. The owner shows and hides it.</summary>
public sealed class ToastController : Component
{
    /// <summary>
    /// SlideWay is added to the resting offset, and y grows upwards: a card resting at -16 starts
    /// its slide at 126.
    /// </summary>
    private const float SlideWay = 142, SlideSeconds = 0.3f;

    /// <summary>
    /// At most one of these is set, and only while its slide runs, since both methods stop and
    /// clear the pair before they start another.
    /// </summary>
    private Sequence? _showSequence, _hideSequence;
    private ToastControllerSettings? _settings;

    public required Graphic Background { get; init; }
    public required Graphic IconBackground { get; init; }
    public required Graphic IconOffline { get; init; }
    public required Graphic IconClose { get; init; }

    /// <summary>The close button. Its <see cref="Control.Target"/> is only visible while the button is pressed.</summary>
    public required Button CloseButton { get; init; }

    public required Text Title { get; init; }
    public required Text Description { get; init; }
    public required Group Group { get; init; }

    public float TabletContentWidth { get; init; } = 355;

    /// <summary>The position of the card while it is shown.</summary>
    public Vector2 StartAnchoredPosition { get; private set; }

    private static Func<float, float> EaseCurve { get; } = Easing.Curve(0.64f, 0.04f, 0.35f, 1);

    private ToastControllerSettings Settings =>
        _settings ?? throw new InvalidOperationException($"The toast '{Node.Path}' has no text yet: call OnInit first.");

    /// <summary>
    /// Call this while the card stands at its resting place: the current offset is recorded as the
    /// place to which later slides return.
    /// </summary>
    public void OnInit(ToastControllerSettings settings)
    {
        _settings = settings;
        StartAnchoredPosition = Node.Offset;
    }

    /// <summary>
    /// Pair this with OnUnsubscribe; subscribing twice would run the click action twice for one
    /// click.
    /// </summary>
    public void OnSubscribe() => CloseButton.Clicked += OnCloseClick;

    public void OnUnsubscribe() => CloseButton.Clicked -= OnCloseClick;

    public void PlayShow(Action? onComplete, bool needAnimation)
    {
        Node.Active = true;
        // Width comes before text, because ConfigureText ends with the layout pass that wraps the
        // text and finds the height.
        ConfigureLayoutWidth();
        ConfigureText();
        ConfigureColors();
        // An old slide would go on changing the offset and alpha that are set below.
        StopSequences();
        // While it slides in, it moves over buttons, which must stay clickable.
        Group.CatchesInput = !needAnimation;
        if (!needAnimation)
        {
            (Node.Offset, Group.Alpha) = (StartAnchoredPosition, 1);
            // Without animation the callback runs before PlayShow returns; otherwise it runs when
            // the slide ends.
            onComplete?.Invoke();
            return;
        }
        (Node.Offset, Group.Alpha) = (StartAnchoredPosition + new Vector2(0, SlideWay), 0);
        _showSequence = Slide(StartAnchoredPosition, 1);
        _showSequence.OnEnd(() =>
        {
            // Cleared before the callback, which may start another slide; clearing afterwards
            // would lose the reference to that new one.
            _showSequence = null;
            Group.CatchesInput = true;
            onComplete?.Invoke();
        });
    }

    public void PlayHide(Action? onComplete, bool needAnimation)
    {
        StopSequences();
        // Input goes off at the start, so a card that is sliding away no longer takes clicks.
        Group.CatchesInput = false;
        if (!needAnimation)
        {
            (Node.Offset, Group.Alpha) = (StartAnchoredPosition, 0);
            End();
            return;
        }
        _hideSequence = Slide(StartAnchoredPosition + new Vector2(0, SlideWay), 0);
        _hideSequence.OnEnd(() =>
        {
            _hideSequence = null;
            End();
        });

        // Runs the callback first and deactivates the node only if the toast is still hidden. An
        // animated PlayShow in the callback leaves _showSequence set, and an instant one leaves
        // alpha at 1, so either keeps the node active.
        void End()
        {
            onComplete?.Invoke();
            // The callback may have shown the toast again.
            if (_showSequence == null && Group.Alpha == 0) Node.Active = false;
        }
    }

    public void OnUnload() => StopSequences();

    public void OnOrientationChanged()
    {
        ConfigureLayoutWidth();
        ConfigureText();
    }

    /// <summary>Changes the texts. Text keys are translated automatically when the language changes.</summary>
    public void OnLanguageChange(Words title, Words description)
    {
        (Settings.TitleText, Settings.DescriptionText) = (title, description);
        ConfigureText();
    }

    /// <summary>
    /// The action is looked up at the click, so it can be replaced without subscribing again. The
    /// card does not hide itself here; that is left to the action.
    /// </summary>
    private void OnCloseClick() => Settings.OnClickEvent?.Invoke();

    /// <summary>
    /// Join runs the fade alongside the movement, so both take the same 0.3 seconds.
    /// </summary>
    private Sequence Slide(Vector2 to, float alpha) =>
        new Sequence(Node).Append(Node.OffsetTo(to, SlideSeconds).Ease(EaseCurve)).Join(Group.AlphaTo(alpha, SlideSeconds).Ease(EaseCurve));

    private void StopSequences()
    {
        _showSequence?.Stop();
        _hideSequence?.Stop();
        _showSequence = _hideSequence = null;
    }

    private void ConfigureText()
    {
        Title.SetText(Settings.TitleText);
        Description.SetText(Settings.DescriptionText);
        Title.Node.Get<LocalizedRichComponent>()?.Start();
        Description.Node.Get<LocalizedRichComponent>()?.Start();
        // The card must have its final height before it slides in.
        App.Current.Layout.Now(Node);
    }

    private void ConfigureLayoutWidth()
    {
        // Elsewhere the anchors and width from building stay, and the card follows its parent's
        // width.
        if (!ScreenUtils.IsTablet) return;
        Node.Anchor = new Vector2(0.5f, 1);
        Node.Width = TabletContentWidth;
    }

    private void ConfigureColors()
    {
        if (!Settings.OverrideColors) return;
        Background.Color = Settings.BackgroundColor;
        IconBackground.Color = Settings.BackgroundIconColor;
        IconOffline.Color = Settings.IconOfflineColor;
        IconClose.Color = Settings.CloseButtonCrossIconColor;
        Title.Color = Settings.TitleColor;
        Description.Color = Settings.DescriptionColor;
        var pressed = Settings.CloseButtonBackgroundColor;
        // The same colour at zero alpha serves the four other states, so the background shows only
        // during a press, and Seconds = 0 switches it without a fade.
        var hidden = pressed.WithAlpha(0);
        if (CloseButton.Target is { } background) background.Color = pressed;
        CloseButton.Colors = new ControlColors { Normal = hidden, Hovered = hidden, Selected = hidden, Disabled = hidden, Pressed = pressed, Seconds = 0 };
    }
}
