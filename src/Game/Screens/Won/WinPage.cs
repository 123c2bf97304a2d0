namespace Twinsight.Game;

/// <summary>
/// The page of a won level: its picture in a ring of rays, and beside it the cards of what else goes on.
/// Where there is no room beside, they stand below, and the way on at the foot.
/// </summary>
public sealed class WinPage : Component
{
    private const float MainWidth = 560, SideWidth = 400, SmallSideWidth = 360, MostWidth = 1060, RoomForSide = 1064, Margin = 32;
    private const float TwoColumns = 1000, Height = 768, HeadHeight = 168, MiddleOfSide = 401, ButtonsTop = 668;
    private const float LowHeadHeight = 130, MostPictureHeight = 440, ButtonsGap = 28, Gap = 16, Ratio = 1.6f, LeastPart = 0.55f;
    // The others are smaller, and reach out behind the picture in the middle.
    private const float CrownedPart = 0.85f, OthersPart = 0.68f, OthersBottom = 0.1f, OthersTop = 0.91f, OthersTilt = 7;
    private const float ConfettiSeconds = 3.5f, ConfettiFade = 1;

    private readonly ScrollArea _area;
    private readonly Column _column;
    private readonly LayoutItem _head, _picture;
    private readonly Node _main, _pile, _rays, _stage;
    private readonly Text _stageText, _levels;
    private readonly Particles _confetti;
    private readonly float _frame = Measures.Of(7, phone: 5);
    private float _crown, _buttonsHeight;
    private bool _hasFeatures, _hasCoins, _isPlaced;

    private WinPage(ScrollArea area)
    {
        _area = area;
        var content = area.Content;
        _column = content.Add(new Column { ExpandWidth = true, Align = new Vector2(0.5f), Enabled = false });
        _confetti = Party.Put(content);
        _confetti.Node.Add(new LayoutItem { Ignored = true });
        _confetti.Node.Active = false;
        _main = PutStack(content, "Won", 0);
        _rays = Rays.Put(_main).Node;
        _head = PutHead(_main, out var title, out _stage, out _stageText, out _levels);
        Title = title;
        _confetti.Spared = [title.Node, _stage];
        _picture = new Node("Place", _main).Add(new LayoutItem());
        _pile = new Node("Pile", _picture.Node);
        Print = Print.Put(_pile, frame: _frame);
        Print.Node.Stretch();
        Side = PutStack(content, "Side", Measures.Of(18, phone: 10));
        Buttons = new Node("Buttons", area.Node);
        Buttons.Add<Chain>(Measures.IsPhone ? new Column { Spacing = 12, ExpandWidth = true } : new Row { Spacing = 20, Align = new Vector2(0.5f) });
        Buttons.Add(new Fitter { Height = Fit.Preferred });
    }

    public Text Title { get; }

    /// <summary>The finished picture.</summary>
    public Print Print { get; }

    /// <summary>The column with the picture, for what belongs to it.</summary>
    public Node Main => _main;

    /// <summary>The column for the cards of everything else.</summary>
    public Node Side { get; }

    public Node Buttons { get; }

    /// <summary>The card among those that stands below the picture when it is the only one.</summary>
    public Node? Coins { get; set; }

    /// <summary>Whether a bar stands below the picture.</summary>
    public bool HasBar
    {
        get;
        set
        {
            field = value;
            _isPlaced = false;
        }
    } = true;

    public required WinWindowAutoScroll AutoScroll { get; init; }

    // Set by Put, before the page is placed.
    private WinWindowScrollHelper Depth { get; set; } = null!;

    /// <summary>Says under the title how far the player is in the library; null for nothing.</summary>
    public (Words Stage, Words Levels)? Progress
    {
        set
        {
            _stage.Active = value != null;
            if (value is not { } progress) return;
            _stageText.Say(progress.Stage);
            _levels.Say(progress.Levels);
        }
    }

    public static WinPage Put(Node parent, Ground ground)
    {
        var node = new Node("Page", parent).Stretch();
        var scroll = node.Add(new WinWindowAutoScroll());
        var page = node.Add(new WinPage(node.Add(new ScrollArea())) { AutoScroll = scroll });
        page.Depth = WinWindowScrollHelper.Put(page._area, ground, page._rays, page.Print.Node);
        page.Buttons.ToFront();
        return page;
    }

    /// <summary>
    /// Makes room above the title for something else that was won. The rays come from
    /// there then, and the picture steps back, with others behind it.
    /// </summary>
    /// <param name="others">They may lack their pictures; then they are not seen.</param>
    public Node PutCrown(float size, out Print[] others)
    {
        _crown = size;
        var crown = new Node("Crown", _head.Node) { Index = 0, Size = new Vector2(size) };
        crown.Add(new LayoutItem { MinHeight = size, PreferredHeight = size, MinWidth = size, PreferredWidth = size });
        _rays.MoveTo(crown, keepOnScreen: false);
        // There is no room for a second line.
        Title.Wraps = false;
        others = [PutOther(-1), PutOther(1)];
        Print.Node.ToFront();
        return crown;
    }

    /// <summary>Shows a level as its camera sees it.</summary>
    public void ShowLevel(Camera camera) => new Node("Level", Print.Content).Stretch().Add(new CameraView { Camera = camera, CatchesInput = false });

    /// <summary>Whether confetti still falls.</summary>
    public bool IsCelebrating { get; private set; }

    /// <summary>Lets confetti fall for a while.</summary>
    public void Celebrate()
    {
        _confetti.Area = new Vector2(Node.Width, 0);
        _confetti.Node.Active = true;
        IsCelebrating = true;
        Tween.Call(ConfettiSeconds, () => _confetti.FadeOut(ConfettiFade), _confetti);
        Tween.Call(ConfettiSeconds + ConfettiFade, () => IsCelebrating = false, _confetti);
    }

    protected override void OnEnable() => _isPlaced = false;

    protected override void OnResize()
    {
        if (_isPlaced) Place();
    }

    // Features come and go when they like.
    protected override void OnLateUpdate()
    {
        bool hasFeatures = HasFeatures(), hasCoins = Coins is { Active: true };
        if (_isPlaced && hasFeatures == _hasFeatures && hasCoins == _hasCoins && Buttons.Height == _buttonsHeight) return;
        (_hasFeatures, _hasCoins, _isPlaced) = (hasFeatures, hasCoins, true);
        Place();
    }

    private Print PutOther(int side)
    {
        var other = Print.Put(_pile, frame: _frame);
        (other.Node.Rotation, other.Node.Active) = (-side * OthersTilt, false);
        other.Node.AnchorMin = new Vector2(side < 0 ? 0 : 1 - OthersPart, OthersBottom);
        other.Node.AnchorMax = new Vector2(side < 0 ? OthersPart : 1, OthersTop);
        return other;
    }

    private static Node PutStack(Node parent, string name, float gap)
    {
        var node = new Node(name, parent);
        node.Add(new Column { Spacing = gap, ExpandWidth = true });
        node.Add(new Fitter { Height = Fit.Preferred });
        return node;
    }

    private static LayoutItem PutHead(Node main, out Text title, out Node stage, out Text stageText, out Text levels)
    {
        var head = new Node("Head", main);
        head.Add(new Column { Padding = new Padding(0, Measures.Of(16, phone: 22), 0, Measures.Of(8, phone: 16)), Spacing = 4, Align = new Vector2(0.5f) });
        title = Labels.Display(head, Words.Plain(""));
        (title.Align, title.HasEvenLines) = (TextAlign.Centred, true);
        stage = new Node("Stage", head) { Active = false };
        stage.Add(new Row { Spacing = 10, Align = new Vector2(0.5f) });
        stageText = Labels.Line(stage, TypeStyle.H3.At(Measures.Of(22, phone: 17)).In(Tone.Ink2), Words.Plain(""));
        var pill = Cards.Put(stage, Tone.Surface).Node;
        pill.Add(new LayoutItem { MinHeight = Measures.Of(30, phone: 28) });
        pill.Add(new Row { Padding = new Padding(14, 0), Align = new Vector2(0.5f) });
        levels = Labels.Line(pill, TypeStyle.H3.At(16), Words.Plain(""));
        return head.Add(new LayoutItem());
    }

    private bool HasFeatures()
    {
        var cards = Side.Children;
        for (int i = 0; i < cards.Count; i++)
            if (cards[i].Active && cards[i] != Coins) return true;
        return false;
    }

    private void Place()
    {
        bool isWide = !Measures.IsPhone && Node.Width >= TwoColumns && Node.Width > Node.Height;
        _column.Enabled = !isWide;
        _area.Content.Need<Fitter>().Height = isWide ? Fit.None : Fit.Preferred;
        _area.Content.Need<LayoutItem>().MinHeight = Node.Height;
        Side.Active = isWide || _hasFeatures || _hasCoins;
        if (isWide) (_area.Content.Height, Depth.Foot) = (Math.Max(Node.Height, Height), 0);
        if (!isWide) PlaceBelow();
        else if (_hasFeatures) PlaceBeside();
        else PlaceAlone();
        _buttonsHeight = Buttons.Height;
        _area.EnableIfNeeded();
    }

    /// <summary>One column over the buttons. It scrolls, unless a smaller picture lets the player see all of it at once.</summary>
    private void PlaceBelow()
    {
        float width = Measures.Column(Node.Width), side = (Node.Width - width) / 2;
        float edge = Measures.Of(24, phone: 14);
        (Buttons.Anchor, Buttons.Pivot, Buttons.Offset, Buttons.Width) = (new Vector2(0.5f, 0), new Vector2(0.5f, 0), new Vector2(0, edge), width);
        App.Current.Layout.Now(Buttons);
        Depth.Foot = edge + Buttons.Height;
        _column.Spacing = Measures.Of(18, phone: 8);
        _column.Padding = new Padding(side, 0, side, edge + Buttons.Height + _column.Spacing);
        SetHead(-1, Measures.Of(22, phone: 10), Measures.Of(18, phone: 10));
        SetPicture(width);
        App.Current.Layout.Now(_area.Content);
        float height = _picture.PreferredHeight, left = height - (_area.Content.Height - Node.Height);
        if (left < height && left > height * LeastPart) SetPicture(width, PileOf(left));
    }

    /// <summary>Two columns.</summary>
    private void PlaceBeside()
    {
        float above = (_area.Content.Height - Height) / 2, all = Math.Min(MostWidth, Node.Width - 2 * Margin);
        float side = Node.Width < RoomForSide ? SmallSideWidth : SideWidth, main = (MainWidth - all) / 2;
        SetHead(HeadHeight + Math.Max(0, _crown - 60), 16, 8);
        SetPicture(MainWidth);
        PlaceAt(_main, main, above, MainWidth);
        PlaceAt(Buttons, main, above + ButtonsTop, MainWidth);
        PlaceAt(Side, (all - side) / 2, above + MiddleOfSide, side, 0.5f);
    }

    /// <summary>One column that fills the height: the less else there is, the larger is the picture.</summary>
    private void PlaceAlone()
    {
        float below = (HasBar ? ComboWinProgressbarView.WholeHeight : 0) + (_hasCoins ? Gap + LowBanner.Height : 0);
        float head = LowHeadHeight + Math.Max(0, _crown - 36), room = ButtonsTop - ButtonsGap - head - below, height = Math.Min(room, MostPictureHeight);
        float pile = PileOf(height), width = _crown > 0 ? Math.Max(pile, MainWidth) : pile;
        float above = (_area.Content.Height - Height + room - height) / 2;
        SetHead(head, 16, 4);
        SetPicture(width, pile);
        PlaceAt(_main, 0, above, width);
        PlaceAt(Side, 0, above + head + height + below - LowBanner.Height, Math.Min(pile - 20, MainWidth));
        PlaceAt(Buttons, 0, above + ButtonsTop - room + height, MainWidth);
    }

    private void SetHead(float height, float top, float bottom)
    {
        _head.MinHeight = height;
        _head.Node.Need<Column>().Padding = new Padding(0, top, 0, bottom);
    }

    /// <summary>How wide the picture is, with what reaches out behind it, when it is so high.</summary>
    private float PileOf(float height) => ((height - 2 * _frame) * Ratio + 2 * _frame) / (_crown > 0 ? CrownedPart : 1);

    /// <param name="width">Of the column, which the title needs too.</param>
    /// <param name="pile">Of the picture with what reaches out behind it; as wide as the column unless it is said.</param>
    private void SetPicture(float width, float? pile = null)
    {
        float all = pile ?? width, side = (width - all) / 2, inner = _crown > 0 ? all * (1 - CrownedPart) / 2 : 0;
        _pile.Stretch(side, 0, side);
        Print.Node.Stretch(inner, 0, inner);
        _picture.MinHeight = _picture.PreferredHeight = (all - 2 * (inner + _frame)) / Ratio + 2 * _frame;
    }

    /// <param name="across">From the middle of the page.</param>
    private static void PlaceAt(Node node, float across, float top, float width, float pivot = 1) =>
        (node.Anchor, node.Pivot, node.Offset, node.Width) = (new Vector2(0.5f, 1), new Vector2(0.5f, pivot), new Vector2(across, -top), width);
}
