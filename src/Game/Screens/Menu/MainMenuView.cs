namespace Twinsight.Game;

/// <summary>The view of the classic menu: the game's name, the next level's pictures and the play button, with the features around them.</summary>
/// <remarks>On wide screens the features are in columns at both sides, on upright ones above and below.</remarks>
public sealed class MainMenuView : MainMenuViewBase
{
    private const float SideWidth = 296, SideMargin = 32, SideGap = 24, SideColumn = SideMargin + SideWidth + SideGap, Top = 112, BannerHeight = 146;

    // The minimum width between the columns, for the play button.
    private const float MinMiddleWidth = 268;

    // Without a column, this keeps the name away from the button in the upper corner.
    private const float CornerMargin = 80;

    // A wider row would show its three banners as cards, whose text is too high for the low banners of phones.
    private const float MaxTilesWidth = 600;

    // The size of the name at scale 1, and the maximum scale. At a larger one the play button would look too small.
    private const float NameWidth = 504, NameHeight = 90, MaxScale = 1.2f;

    private readonly Node _name, _goals;
    private readonly BannerGrid _banners;
    private readonly AttentionPulse _pulse;
    private readonly bool _hasBanners, _hasTabs;

    private MainMenuView(MainMenuFrame frame, Node name, LevelPrints prints, LevelButton button, BannerGrid banners, Node goals) : base(frame)
    {
        (_name, Prints, LevelButton, _banners, _goals) = (name, prints, button, banners, goals);
        _pulse = button.Node.Add(new AttentionPulse { Enabled = false });
        (_hasBanners, _hasTabs) = (banners.Count > 0, frame.Tabs != null);
    }

    public LevelButton LevelButton { get; }

    public LevelPrints Prints { get; }

    // The goals appear and disappear during the day.
    private bool HasGoals => _goals.Height > 0;

    public static MainMenuView Build(Node window, MenuFeatures features)
    {
        var frame = MainMenuFrame.Put(window, features);
        var place = new Node("Menu", window).Stretch();
        // Keep the bar and the tabs in front.
        place.ToBack();
        var banners = BannerGrid.Put(place, frame, features.Events, features.Tournament, features.Daily);
        var goals = new Node("Goals", place);
        goals.Add(new Column { ExpandWidth = true });
        goals.Add(new Fitter { Height = Fit.Preferred });
        if (features.Goals != null) frame.PutBanner(features.Goals, goals);
        var middle = new Node("Middle", place).Stretch();
        var name = new Node("Name", middle);
        Wordmark.Put(name, 92);
        var view = new MainMenuView(frame, name, LevelPrints.Put(middle), LevelButton.Put(middle), banners, goals);
        goals.Add(new GoalsHeightListener(view));
        return view;
    }

    public override void Subscribe()
    {
        base.Subscribe();
        _pulse.Enabled = true;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        _pulse.Enabled = false;
    }

    protected override void OnEnable() => OnResize();

    protected override void OnResize()
    {
        float height = Node.Height - (_hasTabs ? TabBar.Height : 0);
        if (Node.Width > Math.Max(Node.Height, 2 * SideColumn + MinMiddleWidth)) PlaceWide(Node.Width, height);
        else PlaceUpright(Node.Width, height);
    }

    private void PlaceWide(float width, float height)
    {
        // Additional height is distributed above and below.
        float above = Top + Math.Max(0, (height - 696) / 2);
        _banners.Place(SideMargin, above, SideWidth, columns: 1, BannerHeight);
        _goals.At(width - SideMargin - SideWidth, above, SideWidth, _goals.Height);
        PlaceMiddle(_hasBanners ? SideColumn : CornerMargin, width - (HasGoals ? SideColumn : CornerMargin), 0, height, hasName: true);
    }

    private void PlaceUpright(float width, float height)
    {
        float edge = Measures.Of(SideMargin, phone: 16), tile = Measures.Of(BannerHeight, phone: 112), top = Measures.Of(68, phone: 50);
        if (_hasBanners)
        {
            top = Measures.Of(96, phone: 66);
            float row = Math.Min(width - 2 * edge, Measures.Of(width, phone: MaxTilesWidth));
            _banners.Place((width - row) / 2, top, row, _banners.Count, tile);
            top += tile;
            // The name moves up between the buttons.
            float bar = Measures.Of(44, phone: 30), room = width - 4 * bar;
            _name.Scale = new Vector2(Math.Min(bar * 1.2f / NameHeight, room / NameWidth));
            PlaceAt(_name, width / 2, bar);
        }
        float bottom = height;
        if (HasGoals)
        {
            bottom -= _goals.Height + edge;
            _goals.At(edge, bottom, width - 2 * edge, _goals.Height);
        }
        PlaceMiddle(edge, width - edge, top, bottom, hasName: !_hasBanners);
    }

    /// <summary>Distributes name, pictures and button over the remaining space, a little above its middle.</summary>
    private void PlaceMiddle(float left, float right, float top, float bottom, bool hasName)
    {
        float width = right - left, middle = (left + right) / 2, button = ButtonSize.Play.Height, room = bottom - top - button;
        // In a narrow column, the pictures are larger when one is above the other.
        bool isHigh = ScaleOf(LevelPrints.StackedSize) > ScaleOf(LevelPrints.SideBySideSize);
        var prints = isHigh ? LevelPrints.StackedSize : LevelPrints.SideBySideSize;
        float scale = ScaleOf(prints), nameScale = Math.Min(scale, width / NameWidth);
        float name = hasName ? NameHeight * nameScale : 0;
        float air = room - name - prints.Y * scale, at = top + air * (hasName ? 0.16f : 0.32f);
        if (hasName)
        {
            _name.Scale = new Vector2(nameScale);
            PlaceAt(_name, middle, at + name / 2);
            at += name + air * 0.14f;
        }
        Prints.Arrange(isHigh);
        Prints.Node.Scale = new Vector2(scale);
        PlaceAt(Prints.Node, middle, at + prints.Y * scale / 2);
        at += prints.Y * scale + air * (hasName ? 0.28f : 0.34f);
        LevelButton.Node.Width = Math.Min(Measures.Of(340, phone: MinMiddleWidth), width);
        PlaceAt(LevelButton.Node, middle, at + button / 2);

        float ScaleOf(Vector2 size) => Math.Min(Math.Min(MaxScale, width / size.X), room * 0.72f / (size.Y + (hasName ? NameHeight : 0)));
    }

    private static void PlaceAt(Node node, float x, float y) => (node.Anchor, node.Offset) = (new Vector2(0, 1), new Vector2(x, -y));

    /// <summary>Updates the layout when the height of today's goals has changed.</summary>
    private sealed class GoalsHeightListener(MainMenuView view) : Component
    {
        protected override void OnResize() => view.OnResize();
    }
}
