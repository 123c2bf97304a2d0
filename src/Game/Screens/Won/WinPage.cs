namespace Twinsight.Game;

/// <summary>The page after any won level: one column with the title, the picture and its bar, the features' tiles, and the buttons.</summary>
/// <remarks>
/// The picture always has the same size. On phones the buttons are at the lower edge, in reach of the thumb. The column only scrolls, behind the buttons, if
/// the window is too low.
/// </remarks>
public sealed class WinPage : Component
{
    private const float TitleWidth = 880, Ratio = 1.6f, MinTop = 14, ButtonLip = 4;

    // On phones the coins are above the title, if there is space.
    private const float PhoneTop = 50;

    // A larger picture would leave no space for the rest, because a wider window isn't higher.
    internal const float MaxPhoneWidth = 380;

    private const float OtherWidth = 480, OtherAcross = 196, OtherLower = 34, OtherTilt = 8, BarHeight = 60, PhoneFoot = 24;
    private const float ConfettiSeconds = 3.5f, ConfettiFade = 1, ArrivalSeconds = 0.45f, RiseSeconds = 0.1f;

    private readonly ScrollArea _area;
    private readonly ScreenBackground _background;
    private readonly Node _head, _confettiFreeArea;
    private readonly Particles _confetti;
    private readonly WinWindowScrollHelper _scrollEffects;
    private readonly List<Print> _others = [];
    private Camera? _camera;
    private Texture? _level;
    private bool _isLeft;
    private (int Tiles, int Buttons, bool HasBar) _placed = (-1, 0, false);

    private WinPage(ScrollArea area, ScreenBackground background)
    {
        (_area, _background) = (area, background);
        var content = area.Content;
        content.GetOrAdd<Fitter>().Height = Fit.None;
        Rays = Rays.Put(content, Measures.Of(680, phone: 400), background: background);
        _confetti = Confetti.Put(content);
        _confetti.Node.Active = false;
        _confettiFreeArea = new Node("Plain", content);
        Print = Print.Put(content);
        _head = new Node("Head", content);
        Title = Labels.Display(_head, Words.Plain("")).AsHeadline(ButtonColors.Coral).AtMiddle(0, height: TitleHeight);
        Title.Wraps = false;
        LevelPlace = LevelPlaceLabel.Put(content);
        Bar = new Node("Bar", content);
        Bar.Add(new Plate { Radius = Plate.Pill }).Themed(static plate =>
            (plate.Color, plate.Lip, plate.Shadows) = (Tones.Surface, new Line(3, Tones.Lip), [new Shadow(0, 10, 24, new SKColor(0x42, 0x1C, 0x34, 66))]));
        Tiles = new Node("Tiles", content);
        _scrollEffects = WinWindowScrollHelper.Put(area, background, Rays.Node, Print.Node);
        Buttons = new Node("Buttons", area.Node);
        _confetti.AvoidedNodes = [Title.Node, _confettiFreeArea];
    }

    /// <summary>The size of the main button.</summary>
    public static ButtonSize MainButton { get; } = new(64, 24, 36);

    /// <summary>The size of the second button.</summary>
    public static ButtonSize OtherButton => Measures.Of(new ButtonSize(64, 20, 20), phone: ButtonSize.Normal);

    /// <summary>The scale of everything attached to the picture; 1 on a tablet.</summary>
    public static float Scale => Measures.Of(1, phone: 0.8f);

    public Text Title { get; }

    /// <summary>The finished picture in its frame, on a single node.</summary>
    public Print Print { get; }

    /// <summary>Shows on the picture's upper edge where the level belongs.</summary>
    public LevelPlaceLabel LevelPlace { get; }

    /// <summary>The rays behind the picture.</summary>
    public Rays Rays { get; }

    /// <summary>The bar on the picture's lower edge. It is hidden while it is empty.</summary>
    public Node Bar { get; }

    /// <summary>A row of up to three tiles.</summary>
    public Node Tiles { get; }

    /// <summary>One or two buttons; the first is the main button.</summary>
    public Node Buttons { get; }

    public required WinWindowAutoScroll AutoScroll { get; init; }

    /// <summary>Whether the window is too low to show a page with all parts.</summary>
    public bool IsTooLow => Node.Height < Measures.Of(745, phone: 640);

    public static WinPage Put(Node parent, ScreenBackground background)
    {
        var node = new Node("Page", parent).Stretch();
        var scroll = node.Add(new WinWindowAutoScroll());
        return node.Add(new WinPage(node.Add(new ScrollArea()), background) { AutoScroll = scroll });
    }

    /// <summary>
    /// Adds two more pictures behind the one in the middle, which are hidden until they have content. Returns none on phones, which have no space for them.
    /// </summary>
    public Print[] PutSidePictures()
    {
        if (Measures.IsPhone) return [];
        for (int i = 0; i < 2; i++)
        {
            var other = Print.Put(_area.Content);
            (other.Node.Index, other.Node.Active, other.Node.Rotation) = (Print.Node.Index, false, i == 0 ? OtherTilt : -OtherTilt);
            _others.Add(other);
        }
        return [.. _others];
    }

    /// <summary>Shows a level as its camera sees it now.</summary>
    public void ShowLevel(Camera camera)
    {
        _camera = camera;
        CaptureLevel();
    }

    /// <summary>Lets the picture fly off the page when the player leaves, after everything attached to it has faded.</summary>
    /// <param name="level">The content address of the level to whose cell the picture flies; empty for none.</param>
    /// <param name="square">The part of the picture that the cell shows.</param>
    /// <param name="canRise">The picture stays until this returns true; null to leave at once.</param>
    public void FlyPrintAway(string level, SKRect? square, Action<FlyingPrint?> then, Func<bool>? canRise = null)
    {
        _isLeft = true;
        // The rays belong to the picture, so they disappear together with it.
        foreach (var part in (ReadOnlySpan<Node>)[LevelPlace.Node, Bar, Rays.Node]) part.GetOrAdd<Group>().AlphaTo(0, RiseSeconds);
        Run(Rising());

        IEnumerator<Wait> Rising()
        {
            yield return Wait.Seconds(RiseSeconds);
            if (canRise?.Invoke() == false) yield return Wait.Until(canRise);
            then(_level == null ? null : FlyingPrint.StartFrom(Print.Node, _level, level, square));
        }
    }

    /// <summary>Restores the page if the player stays after all.</summary>
    public void RestorePrint()
    {
        if (!_isLeft) return;
        _isLeft = false;
        FlyingPrint.Current?.Fade();
        Print.Node.GetOrAdd<Group>().Alpha = 1;
        Rays.Node.GetOrAdd<Group>().AlphaTo(1, WidgetsAnimationSequenceResolver.FadeInSeconds);
        RevealParts();
    }

    /// <summary>Takes over the picture from the level, then fades in everything attached to it, from top to bottom.</summary>
    public void PlayArrival()
    {
        foreach (var part in (ReadOnlySpan<Node>)[Rays.Node, _head, LevelPlace.Node, Bar]) part.GetOrAdd<Group>().Alpha = 0;
        Rays.Node.GetOrAdd<Group>().AlphaTo(1, WidgetsAnimationSequenceResolver.FadeInSeconds);
        // A hidden title is not painted by itself, so it is painted in advance.
        Tween.Call(ArrivalSeconds / 2, Title.PaintAhead, this);
        if (FlyingPrint.Current is { } print) print.Land(Print.Node, ArrivalSeconds, then: RevealParts);
        else RevealParts();
    }

    /// <summary>Lets confetti fall for a while.</summary>
    public void Celebrate()
    {
        _confetti.Area = new Vector2(Node.Width, 0);
        _confetti.Node.Active = true;
        Tween.Call(ConfettiSeconds, () => _confetti.FadeOut(ConfettiFade), _confetti);
    }

    protected override void OnResize() => UpdateLayout();

    protected override void OnDestroy() => _level?.Dispose();

    /// <summary>Replaces the camera's view by a picture of the same size, which is much cheaper to draw, because the level no longer moves.</summary>
    private void CaptureLevel()
    {
        var size = Vector2.Round(Print.Image.Node.GetScreenArea().Size);
        if (!_camera.IsAlive() || size.X <= 0 || size == _level?.Size) return;
        var last = _level;
        Print.Image.Picture = _level = ScreenCopy.Take(_camera, size, _camera.VisibleLayers);
        last?.Dispose();
        // The background already had these colours in the level, so they are set without a fade.
        _background.Tint(PictureEdgeColors.Of(_level), seconds: 0);
    }

    private void RevealParts()
    {
        WidgetsAnimationSequenceResolver.ResumeAnimations();
        if (IsDestroyed) return;
        Title.Node.Get<Headline>()?.Pop();
        Node[] parts = [_head, LevelPlace.Node, Bar];
        for (int i = 0; i < parts.Length; i++)
            parts[i].GetOrAdd<Group>().AlphaTo(1, WidgetsAnimationSequenceResolver.FadeInSeconds).After(i * WidgetsAnimationSequenceResolver.StepSeconds);
    }

    // Features can appear and disappear at any time.
    protected override void OnLateUpdate()
    {
        var now = (CountActive(Tiles), CountActive(Buttons), CountActive(Bar) > 0);
        if (now == _placed) return;
        _placed = now;
        UpdateLayout();
    }

    private static float TitleHeight => Measures.Of(58, phone: 44);

    // The height depends on the content.
    private float HeightOfBar => BarHeight * Scale + (Bar.GetBelow<ComboWinProgressbarView>() == null ? 0 : ComboWinProgressbarView.PricesHeight);

    private static int CountActive(Node parent)
    {
        int count = 0;
        for (int i = 0; i < parent.Children.Count; i++)
            if (parent.Children[i].Active) count++;
        return count;
    }

    private static float GetPictureHeight(float picture)
    {
        float frame = Measures.Of(7, phone: 5);
        return (picture - 2 * frame) / Ratio + 2 * frame;
    }

    private void UpdateLayout()
    {
        var (tiles, buttons, hasBar) = _placed;
        if (tiles < 0) return;
        bool isPhone = Measures.IsPhone;
        float width = Node.Width, height = Node.Height, column = isPhone ? Math.Min(width - 32, MaxPhoneWidth) : Measures.ResultColumnWidth;
        float picture = GetPictureHeight(column), bar = HeightOfBar;
        // Measured from the title's upper edge: the picture, the tiles, and the end of everything above the buttons.
        float toPicture = Measures.Of(90, phone: 78), end = toPicture + picture + (hasBar ? bar / 2 : 0);
        float toTiles = end + Measures.Of(16, phone: 18), tilesHeight = isPhone && tiles > 1 ? 104 : 72;
        if (tiles > 0) end = toTiles + tilesHeight;
        float buttonsHeight = ArrangeButtons(column, buttons), whole = end + buttonsHeight + Measures.Of(tiles > 0 ? 16 : hasBar ? 20 : 28, phone: PhoneFoot);
        float free = height - whole;
        float top = Math.Max(MinTop, isPhone ? Math.Min(free - MinTop, Math.Max(free / 2, PhoneTop)) : free / 2 - (tiles > 0 ? 0 : 10));
        float foot = isPhone ? PhoneFoot : Math.Max(MinTop, free - top);
        Buttons.At((width - column) / 2, height - foot - buttonsHeight, column, buttonsHeight);
        _scrollEffects.ButtonsHeight = foot + buttonsHeight;
        var content = _area.Content;
        content.Height = Math.Max(height, top + whole + MinTop);
        PlaceAt(_head, Math.Min(TitleWidth, width - 2 * MinTop), top, TitleHeight);
        PlaceAt(Tiles, column, top + toTiles, tilesHeight);
        ArrangeTiles(column, tiles);
        top += toPicture;
        PlaceAt(Print.Node, column, top, picture);
        CaptureLevel();
        PlaceAt(Rays.Node, Rays.Node.Width, top + (picture - Rays.Node.Height) / 2, Rays.Node.Height);
        LevelPlace.AtMiddle(top - LevelPlaceLabel.Height / 2);
        PlaceAt(Bar, isPhone ? column - 32 : 560, top + picture - bar / 2, bar);
        Bar.Active = hasBar;
        for (int i = 0; i < _others.Count; i++)
            PlaceAt(_others[i].Node, OtherWidth, top + OtherLower, GetPictureHeight(OtherWidth), i == 0 ? -OtherAcross : OtherAcross);
        // Confetti falls beside the picture, on phones only above it.
        float plain = top + (isPhone ? 0 : picture - 40);
        PlaceAt(_confettiFreeArea, isPhone ? width : column + 28, plain, content.Height - plain);
        _area.EnableIfNeeded();
        _scrollEffects.Update();

        void PlaceAt(Node node, float wide, float from, float high, float across = 0) => node.At((width - wide) / 2 + across, from, wide, high);
    }

    /// <summary>Positions the buttons, and returns their total height.</summary>
    private float ArrangeButtons(float column, int count)
    {
        float gap = Measures.Of(16, phone: 14), other = OtherButton.Height, narrow = (column - 2 * gap) / 3, at = 0;
        for (int i = 0; i < Buttons.Children.Count; i++)
        {
            var node = Buttons.Children[i];
            if (!node.Active) continue;
            var button = node.GetOrAdd<SimpleButton>();
            bool isMain = at == 0;
            float height = isMain ? MainButton.Height : other;
            if (Measures.IsPhone || count == 1) button.At(0, at, column, height);
            else if (isMain) button.At(0, 0, column - narrow - gap, height);
            else button.At(column - narrow, 0, narrow, height);
            at += height + gap;
        }
        return ButtonLip + (Measures.IsPhone && count > 1 ? MainButton.Height + gap + other : MainButton.Height);
    }

    /// <summary>Gives three tiles the same width. With two tiles, the last one gets the space of two, because it usually shows the most.</summary>
    private void ArrangeTiles(float column, int count)
    {
        float gap = Measures.Of(16, phone: 10), narrow = (column - 2 * gap) / 3, at = 0;
        for (int i = 0; i < Tiles.Children.Count; i++)
        {
            var tile = Tiles.Children[i];
            if (!tile.Active) continue;
            float width = count switch
            {
                1 => column,
                2 when Measures.IsPhone => (column - gap) / 2,
                2 when at > 0 => column - narrow - gap,
                _ => narrow,
            };
            tile.At(at, 0, width, Tiles.Height);
            at += width + gap;
        }
    }
}
