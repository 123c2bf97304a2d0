/*
 * Builds real menu screens from fake features on a headless stage and checks where the parts end
 * up. Each fake feature puts a card with a Name component into the place it is given, so a test
 * can find the cards by their names and compare their positions. Changes to the nodes are followed
 * by steps of the game before anything is measured. xUnit creates the class anew for each test
 * case, so no case sees the nodes of another.
 */
namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests menus whose features appear, disappear and change their size.</summary>
public sealed class MenuFeatureTests : IDisposable
{
    private readonly ElementStage _stage = new();

    /// <summary>
    /// The query runs again at each use, so it gives the order of that moment, from left to right.
    /// Read it only after the steps that lay out the cards.
    /// </summary>
    private IEnumerable<string> NamesInOrder => _stage.Screen.AllBelow<Name>().OrderBy(static name => name.Node.Position.X).Select(static name => name.Text);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void In_the_library_the_features_have_a_fixed_order()
    {
        // Events is set last here but expected second, so the order of assignment can't be what
        // passes the test.
        ShowLibrary(new MenuFeatures
        {
            Daily = new Feature("daily"), Goals = new Feature("goals"), Tournament = new Feature("tournament"), Events = new Feature("event"),
        });
        _stage.Game.Step(2);
        Assert.Equal(["daily", "event", "goals", "tournament"], NamesInOrder);
    }

    [Fact]
    public void In_the_library_a_card_that_appears_late_does_not_move_the_others()
    {
        ShowLibrary(new MenuFeatures { Daily = new Feature("daily"), Events = new Feature("event"), Tournament = new Feature("tournament") });
        var slide = _stage.Screen.AllBelow<Name>().Single(static name => name.Text == "event").Node.Parent!; // each card is on a slide
        // The slide is switched off before the first step, so the first layout has only the daily
        // and tournament cards. The event card then comes after both instead of between them,
        // where the fixed order would put it.
        slide.Active = false;
        _stage.Game.Step(2);
        slide.Active = true;
        _stage.Game.Step(2);
        Assert.Equal(["daily", "tournament", "event"], NamesInOrder);
    }

    [Fact]
    public void At_the_end_of_the_library_the_stage_in_view_is_the_last_one()
    {
        var library = ShowLibrary(new MenuFeatures { Daily = new Feature("daily") }).MainMenuLibrary;
        library.SetScrollData([MakeStage(1, 20), MakeStage(2, 10)]);
        _stage.Game.Step(2);
        Assert.Equal((1, false), (library.StageInView?.Number, library.IsHeaderHidden));
        // The wheel is turned over the middle of the screen, far enough to get past the 20 levels
        // of the first stage. The two seconds afterwards give the scrolling time to end.
        _stage.Game.TurnWheel(_stage.Game.App.Screen.Size / 2, new Vector2(0, -50));
        _stage.Game.StepSeconds(2);
        Assert.Equal((2, true), (library.StageInView?.Number, library.IsHeaderHidden));

        static RowDataStage MakeStage(int number, int levels)
        {
            var stage = new RowDataStage(number);
            for (int i = 0; i < levels; i++) stage.Cells.Add(new CellDataLevelPreview { Level = new Level($"/{number}/{i}", true, 1) { Index = i } });
            return stage;
        }
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(768, 1024)]
    public void In_the_classic_menu_the_goals_never_overlap_the_play_button_and_their_space_is_used_without_them(float width, float height)
    {
        var window = new Node("Window", _stage.Screen) { Size = new Vector2(width, height) };
        var goals = new Feature("goals");
        var view = window.Add(MainMenuView.Build(window, new MenuFeatures { Goals = goals }));
        _stage.Game.Step(3);
        var card = _stage.Screen.AllBelow<Name>()[0].Node;
        Assert.False(Overlap(view.LevelButton.Node, card) || Overlap(view.Prints.Node, card));
        // A card is 180 high, so a bottom edge at least 180 below the window's top keeps the whole
        // card inside the window.
        Assert.InRange(Rect(card).Bottom, Rect(window).Bottom, Rect(window).Top - 180);
        // Remembers where the button is while the goals are shown. Without them it has to move by
        // more than 50, which shows that the free space is used.
        var beside = view.LevelButton.Node.Position;
        card.Active = false;
        _stage.Game.Step(3);
        Assert.True(Vector2.Distance(beside, view.LevelButton.Node.Position) > 50);
    }

    [Fact]
    public void In_the_art_menu_a_long_date_leaves_enough_space_for_the_text_of_the_button()
    {
        var window = new Node("Window", _stage.Screen) { Size = new Vector2(1280, 800) };
        window.Add(MainMenuPaintpairView.Build(window, new MenuFeatures { Daily = new Feature("daily"), Events = new Feature("event") }, new NoPreviews()));
        var place = _stage.Screen.AllBelow<Name>()[0].Node.Parent!; // the grid's cell
        var banner = MenuBanner.Put(place, MenuBanner.Daily, Words.Plain("Tagesrätsel"), Words.Plain("28. September"), "calendar", Words.Plain("Weiterspielen"));
        banner.Node.Stretch();
        _stage.Game.Step(3);
        var words = banner.Button.Node.GetBelow<Text>()!;
        // The range fails in both directions: when the text gets less width than it prefers, and
        // when it is wider than the banner.
        Assert.InRange(words.Node.Width, words.PreferredWidth, banner.Node.Width);
    }

    /// <summary>
    /// Returns before any step of the game, so a test can still change the nodes ahead of the first
    /// layout.
    /// </summary>
    private MainMenuLibraryModeView ShowLibrary(MenuFeatures features)
    {
        var window = new Node("Window", _stage.Screen).Stretch();
        var view = window.Add(MainMenuLibraryModeView.Build(window, features, new NoPreviews(), hasCoins: true));
        view.Show(false, null);
        return view;
    }

    /// <summary>
    /// Edges that only touch don't count: a card that ends at 200 and a button that starts at 200
    /// are apart, since 200 &lt; 200 is false.
    /// </summary>
    private static bool Overlap(Node a, Node b)
    {
        var (one, other) = (Rect(a), Rect(b));
        return one.Left < other.Right && other.Left < one.Right && one.Bottom < other.Top && other.Bottom < one.Top;
    }

    /// <summary>
    /// Uses screen coordinates so that nodes with different parents can be compared. Only two
    /// opposite corners are converted, which is enough as long as the nodes aren't rotated.
    /// </summary>
    private static (float Left, float Right, float Bottom, float Top) Rect(Node node)
    {
        Vector2 min = node.ToScreen(node.Rect.Min), max = node.ToScreen(node.Rect.Max);
        return (min.X, max.X, min.Y, max.Y);
    }

    private sealed class Name(string text) : Component
    {
        public string Text => text;
    }

    /// <summary>A fake feature whose banner is a card that has only a name.</summary>
    private sealed class Feature(string text) : IMenuEvents, IMenuTournament, IMenuDailyChallenge, IMenuGoals, IMenuBanner
    {
        public event Action? RequestToShowPopup { add { } remove { } }

        public bool IsShowingPopup => false;

        /// <summary>
        /// The fixed height of 180 is given to the layout too, and the test of the classic menu
        /// counts on it. The feature is its own banner, so it returns itself.
        /// </summary>
        public IMenuBanner PutBanner(Node place)
        {
            var card = new Node("Card", place) { Size = new Vector2(200, 180) };
            card.Add(new LayoutItem { MinHeight = 180, PreferredHeight = 180 });
            card.Add(new Name(text));
            return this;
        }

        public void Show() { }

        public void Hide() { }

        public void Subscribe() { }

        public void Unsubscribe() { }

        public void ShowPopup() { }

        public void ShowPendingPopUp() { }

        public void OpenCalendar() { }

        public void StartTodaysLevel() { }
    }

    /// <summary>
    /// Satisfies the views without loading pictures. Every item gets the id 0, so ids can't tell
    /// items apart here.
    /// </summary>
    private sealed class NoPreviews : ILevelPreviews
    {
        public int RegisterItem(IPreviewItem previewItem) => 0;

        public void UnregisterItem(int id) { }

        public void GetSprite(int id, string levelUrl, bool color) { }

        public void Release(int id) { }

        public void Prepare(string levelUrl, bool color) { }

        public void PrepareNow(IEnumerable<(string LevelUrl, bool Color)> pictures) { }

        public void PreloadPackWithLeveUrl(string levelUrl) { }
    }
}
