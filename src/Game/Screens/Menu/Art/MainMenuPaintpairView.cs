namespace Twinsight.Game;

/// <summary>The view of the art menu: the row of pictures, and below it the keys and the button to earn more.</summary>
/// <remarks>Above the pictures are the features' banners, or the game's name if there are none.</remarks>
public sealed class MainMenuPaintpairView : MainMenuViewBase
{
    private const float BannerWidth = 317, NameWidth = 504, NameHeight = 90;

    private readonly Node _name, _controls;
    private readonly BannerGrid _banners;
    private readonly TooltipView _tooltip;
    private readonly AttentionPulse _pulse;
    private readonly bool _hasTabs;
    private FingerTutorial? _finger;

    private MainMenuPaintpairView(MainMenuFrame frame, Node place, ILevelPreviews previews) : base(frame)
    {
        _hasTabs = frame.Tabs != null;
        _banners = BannerGrid.Put(place, frame, frame.Features.Daily, frame.Features.Events, frame.Features.Tournament);
        _name = new Node("Name", place);
        Wordmark.Put(_name, 92);
        Pictures = PaintpairScrollController.Put(place, previews, item => LevelClicked?.Invoke(item));
        _controls = new Node("Controls", place);
        _controls.Add(new Row { Spacing = Measures.Of(20, phone: 12), Align = new Vector2(0.5f) });
        Keys = KeysCounterOnMenu.Put(_controls, new Node("Sky", place).Stretch());
        var size = Measures.Of(new ButtonSize(76, 28, 36) { Icon = 34, Gap = 12 }, phone: new ButtonSize(60, 22, 24));
        PlayPictavoLevel = Buttons.Primary(_controls, "art_earn_keys", "puzzle", size);
        PlayPictavoLevel.Node.Name = "Earn keys";
        _pulse = PlayPictavoLevel.Node.Add(new AttentionPulse { Enabled = false });
        _tooltip = TooltipView.Put(place, "level_locked");
    }

    public event Action<ScrollItemLevelPreview>? LevelClicked;

    public PaintpairScrollController Pictures { get; }

    public KeysCounterOnMenu Keys { get; }

    /// <summary>Starts the picture-pieces game, in which keys are earned.</summary>
    public SimpleButton PlayPictavoLevel { get; }

    public static MainMenuPaintpairView Build(Node window, MenuFeatures features, ILevelPreviews previews)
    {
        var frame = MainMenuFrame.Put(window, features);
        var place = new Node("Menu", window).Stretch();
        // Keep the buttons in the corners in front.
        place.Index = frame.Screen.Bar.Parent?.Index ?? 0;
        return new MainMenuPaintpairView(frame, place, previews);
    }

    /// <summary>Whether the next picture can be played. The button to earn keys is then less prominent.</summary>
    public bool HasOpenPicture
    {
        set
        {
            PlayPictavoLevel.Node.GetBelow<ButtonBody>(inactive: true)?.Colors = value ? ButtonColors.Surface : ButtonColors.Coral;
            PlayPictavoLevel.Button.IsMain = !value;
            if (value) _pulse.Enabled = false;
        }
    }

    /// <summary>Moves the keyboard focus from the button to the pictures if the button is no longer the main one, because a picture has just opened.</summary>
    public void MoveFocusToPictures()
    {
        var focus = App.Current.Input.Focus;
        if (focus.IsVisible && focus.Control == PlayPictavoLevel.Button && !PlayPictavoLevel.Button.IsMain) focus.Enter(Pictures.Node);
    }

    /// <summary>Hides the button to earn keys while the first pictures are played. The keys stay visible if there are any for later pictures.</summary>
    public void HideControls()
    {
        PlayPictavoLevel.Node.Active = false;
        _controls.Active = Keys.Count > 0;
        OnResize();
    }

    /// <summary>Shows a hand that points at the button to earn keys. The hand lies flat, because the tabs are close below.</summary>
    public void ShowFingerTutorial()
    {
        _finger ??= FingerTutorial.Put(PlayPictavoLevel.Node, Measures.Of(new Vector2(-16, -12), phone: new Vector2(-90, -33)),
            Measures.Of(110, phone: 74), tilt: 72);
        _finger.Node.Anchor = new Vector2(1, 0.5f);
    }

    /// <summary>Shows at a level's picture why the level can't be played yet.</summary>
    public void ShowTooltip(ScrollItemLevelPreview item) => Pictures.MakeRoomForTooltip(item, () => _tooltip.Show(item.TooltipPlace));

    public override void Subscribe()
    {
        base.Subscribe();
        _pulse.Enabled = PlayPictavoLevel.Button.IsMain;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        Pictures.StopMakingRoom();
        _pulse.Enabled = false;
    }

    protected override void OnEnable() => OnResize();

    protected override void OnResize()
    {
        float width = Node.Width, bottom = Node.Height - (_hasTabs ? TabBar.Height : 0);
        if (width <= 0) return;
        bool hasControls = _controls.Active, hasBanners = _banners.Count > 0;
        float top = hasBanners ? PlaceBanners(width) : 48, name = hasBanners ? 0 : NameHeight * NameScale(width);
        float controls = hasControls ? Measures.Of(84, phone: 64) : 0, room = bottom - top - controls - name;
        float size = PaintpairScrollController.GetSizeWithPeek(width, Math.Min(Math.Clamp(room * 0.64f, 120, Measures.Of(300, phone: 240)), width * 0.64f)),
            air = room - size;
        if (!hasBanners)
        {
            top += air * 0.12f;
            PlaceName(width / 2, top + name / 2, NameScale(width));
            top += name;
            air *= 0.88f;
        }
        top += air * (hasControls ? 0.3f : 0.42f);
        Pictures.Place(top, width, size);
        float edge = Measures.Of(24, phone: 16);
        _controls.At(edge, top + size + air * 0.36f, width - 2 * edge, Math.Max(controls, 1));
    }

    private static float NameScale(float width) => Math.Min(Measures.Of(1.1f, phone: 0.66f), width * 0.84f / NameWidth);

    /// <summary>Positions the banners side by side and the name between the buttons. Returns where the space below them begins.</summary>
    private float PlaceBanners(float width)
    {
        float column = Measures.GetColumnWidth(width), bar = Measures.Of(44, phone: 30), top = Measures.Of(96, phone: 66);
        bool isWide = width > Node.Height;
        float height = isWide ? 136 : Measures.Of(146, phone: 112);
        if (isWide) column = Math.Min(column, _banners.Count * (BannerWidth + BannerGrid.Gap) - BannerGrid.Gap);
        _banners.Place((width - column) / 2, top, column, _banners.Count, height);
        PlaceName(width / 2, bar, Math.Min(Measures.Of(0.48f, phone: 0.42f), (width - 4 * bar) / NameWidth));
        return top + height;
    }

    private void PlaceName(float x, float y, float scale) =>
        (_name.Anchor, _name.Offset, _name.Scale) = (new Vector2(0, 1), new Vector2(x, -y), new Vector2(scale));
}
