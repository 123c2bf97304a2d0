namespace Twinsight.Game;

/// <summary>The page of a won level: its picture in a ring of rays, and beside it the cards of what else goes on. Where there is no room beside, they stand below and the page scrolls.</summary>
public sealed class WinPage : Component
{
    private const float MainWidth = 560, SideWidth = 400, SmallSideWidth = 360, MostWidth = 1060, RoomForSide = 1064, Margin = 32;
    private const float TwoColumns = 1000, Height = 768, HeadHeight = 168, MiddleOfSide = 401, ButtonsTop = 668;
    private const float ConfettiSeconds = 3.5f, ConfettiFade = 1, GlideSeconds = 0.4f;

    private readonly ScrollArea _area;
    private readonly Column _column;
    private readonly LayoutItem _head, _picture;
    private readonly Node _main, _stage;
    private readonly Text _stageText;
    private readonly Chip _levels;
    private readonly Particles _confetti;
    private readonly float _frame = Measures.Of(7, phone: 5);
    private bool _isWide, _hasSide, _isPlaced;

    private WinPage(ScrollArea area)
    {
        _area = area;
        var content = area.Content;
        _column = content.Add(new Column { ExpandWidth = true, Align = new Vector2(0.5f), Enabled = false });
        _confetti = Party.Put(content);
        _confetti.Node.Add(new LayoutItem { Ignored = true });
        _confetti.Node.Active = false;
        _main = PutStack(content, "Won", 0);
        Rays.Put(_main);
        _head = PutHead(_main, out var title, out _stage, out _stageText, out _levels);
        Title = title;
        Print = Print.Put(_main, frame: _frame);
        _picture = Print.Node.Add(new LayoutItem());
        Side = PutStack(content, "Side", 18);
        Buttons = new Node("Buttons", content);
        if (Measures.IsPhone) Buttons.Add(new Column { Spacing = 16, ExpandWidth = true });
        else Buttons.Add(new Row { Spacing = 20, Align = new Vector2(0.5f) });
    }

    public Text Title { get; }

    /// <summary>The finished picture.</summary>
    public Print Print { get; }

    /// <summary>The column with the picture, for what belongs to it.</summary>
    public Node Main => _main;

    /// <summary>The column for the cards of everything else.</summary>
    public Node Side { get; }

    public Node Buttons { get; }

    public required WinWindowAutoScroll AutoScroll { get; init; }

    /// <summary>Says under the title how far the player is in the library; null for nothing.</summary>
    public (Words Stage, Words Levels)? Progress
    {
        set
        {
            _stage.Active = value != null;
            if (value is not { } progress) return;
            _stageText.Say(progress.Stage);
            _levels.Text = progress.Levels;
        }
    }

    public static WinPage Put(Node parent)
    {
        var node = new Node("Page", parent).Stretch();
        var scroll = node.Add(new WinWindowAutoScroll());
        return node.Add(new WinPage(node.Add(new ScrollArea())) { AutoScroll = scroll });
    }

    /// <summary>Shows a level as its camera sees it.</summary>
    public void ShowLevel(Camera camera) => new Node("Level", Print.Content).Stretch().Add(new CameraView { Camera = camera, CatchesInput = false });

    /// <summary>Lets confetti fall for a while.</summary>
    public void Celebrate()
    {
        _confetti.Area = new Vector2(Node.Width, 0);
        _confetti.Node.Active = true;
        Tween.Call(ConfettiSeconds, () => _confetti.FadeOut(ConfettiFade), _confetti);
    }

    protected override void OnEnable() => _isPlaced = false;

    protected override void OnResize() => _isPlaced = false;

    protected override void OnLateUpdate()
    {
        bool hasSide = HasSide();
        if (_isPlaced && hasSide == _hasSide) return;
        bool glides = _isPlaced && _isWide;
        (_hasSide, _isPlaced) = (hasSide, true);
        Place(glides);
    }

    private static Node PutStack(Node parent, string name, float gap)
    {
        var node = new Node(name, parent);
        node.Add(new Column { Spacing = gap, ExpandWidth = true });
        node.Add(new Fitter { Height = Fit.Preferred });
        return node;
    }

    private static LayoutItem PutHead(Node main, out Text title, out Node stage, out Text stageText, out Chip levels)
    {
        var head = new Node("Head", main);
        head.Add(new Column { Padding = new Padding(0, Measures.Of(16, phone: 22), 0, Measures.Of(8, phone: 16)), Spacing = 4, Align = new Vector2(0.5f) });
        title = Labels.Display(head, Words.Plain(""));
        (title.Align, title.HasEvenLines) = (TextAlign.Centred, true);
        stage = new Node("Stage", head) { Active = false };
        stage.Add(new Row { Spacing = 10, Align = new Vector2(0.5f) });
        stageText = Labels.Line(stage, TypeStyle.H3.At(Measures.Of(22, phone: 17)).In(Tone.Ink2), Words.Plain(""));
        levels = Chip.Put(stage, Words.Plain(""), tone: Tone.Surface);
        return head.Add(new LayoutItem());
    }

    private bool HasSide()
    {
        var cards = Side.Children;
        for (int i = 0; i < cards.Count; i++)
            if (cards[i].Active) return true;
        return false;
    }

    private void Place(bool glides)
    {
        _isWide = !Measures.IsPhone && Node.Width >= TwoColumns && Node.Width > Node.Height;
        float width = _isWide ? MainWidth : Measures.Column(Node.Width);
        _head.MinHeight = _isWide ? HeadHeight : -1;
        _picture.MinHeight = _picture.PreferredHeight = (width - 2 * _frame) / 1.6f + 2 * _frame;
        _column.Enabled = !_isWide;
        Side.Active = _hasSide || _isWide;
        if (_isWide) PlaceBeside(glides);
        else PlaceBelow(width);
        _area.EnableIfNeeded();
    }

    private void PlaceBelow(float width)
    {
        float side = (Node.Width - width) / 2;
        _column.Padding = new Padding(side, 0, side, 24);
        _column.Spacing = Measures.Of(18, phone: 16);
        var fitter = _area.Content.Need<Fitter>();
        fitter.Height = Fit.Preferred;
        _area.Content.Need<LayoutItem>().MinHeight = Node.Height;
    }

    private void PlaceBeside(bool glides)
    {
        var content = _area.Content;
        content.Need<Fitter>().Height = Fit.None;
        content.Height = Math.Max(Node.Height, Height);
        float above = (content.Height - Height) / 2, all = Math.Min(MostWidth, Node.Width - 2 * Margin);
        float side = Node.Width < RoomForSide ? SmallSideWidth : SideWidth;
        float main = _hasSide ? (MainWidth - all) / 2 : 0;
        PlaceAt(_main, new Vector2(main, -above), MainWidth, 1, glides);
        PlaceAt(Buttons, new Vector2(main, -above - ButtonsTop), MainWidth, 1, glides);
        PlaceAt(Side, new Vector2((all - side) / 2, -above - MiddleOfSide), side, 0.5f, glides: false);
        Buttons.Height = ButtonSize.Large.Height;
    }

    private static void PlaceAt(Node node, Vector2 offset, float width, float pivot, bool glides)
    {
        (node.Anchor, node.Pivot, node.Width) = (new Vector2(0.5f, 1), new Vector2(0.5f, pivot), width);
        if (glides) node.OffsetTo(offset, GlideSeconds).Ease(Easing.InOutSine);
        else node.Offset = offset;
    }
}
