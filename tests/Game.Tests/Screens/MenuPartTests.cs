/*
 * Drives the parts of the menu on a headless stage: the banner carousel with its snapping, the
 * placeholder for events and the tooltip. Each test builds a few nodes, sends swipes, wheel turns
 * or taps, lets game time pass and then compares positions or active states. The time between
 * input and check matters, as some tests wait for a movement to end and others interrupt it on
 * purpose. The simple scrolling tests share one row of slides, while the others build a real
 * carousel.
 */
namespace Twinsight.Game.Tests.Screens;

public sealed class MenuPartTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    private Headless Game => _stage.Game;

    [Fact]
    public void A_swipe_moves_the_banners_by_one_and_not_beyond_the_last()
    {
        var area = PutSlides(_stage.Screen);
        Game.Step(2);

        // The four slides are 830 wide, so the row can't scroll far enough to put the third one first.
        Assert.Equal([210, 330, 330, 210, 0, 0], ((float[])[-60, -60, -60, 60, 60, 60]).Select(Swipe));

        // Each swipe starts where the one before ended, because the results are computed one by
        // one in the order of the array. A swipe of 60 is much shorter than the 210 from one slide
        // to the next, yet it has to move a whole slide.
        float Swipe(float way)
        {
            Game.Drag("View", new Vector2(way, 0));
            Game.StepSeconds(0.5);
            return area.Scrolled.X;
        }
    }

    [Fact]
    public void Scrolling_the_banners_sideways_with_the_wheel_cuts_off_none()
    {
        var area = PutSlides(_stage.Screen);
        Game.Step(2);
        // The pointer is placed on the area itself so that the wheel turn reaches it. The row must
        // come to rest at the start of the second slide, at 210.
        Game.TurnWheel(area.Node.ToScreen(Vector2.Zero), new Vector2(2, 0));
        Game.StepSeconds(1);
        Assert.Equal(210, area.Scrolled.X, 0.5f);
    }

    [Fact]
    public void Scrolling_the_page_while_the_banners_move_does_not_stop_them_between_two_slides()
    {
        var page = new Node("Page", _stage.Screen) { Size = new Vector2(500, 300) }.Add(new ScrollArea());
        page.Content.Height = 900;
        var area = PutSlides(page.Content);
        Game.Step(2);
        // The page can scroll by 900 - 300 = 600, so starting at 300 leaves room in both
        // directions.
        page.Scrolled = new Vector2(0, 300);
        Game.Step(2);
        area.Node.Get<ScrollSnap>()?.MoveToNextSlide();
        // Five steps are meant to be too few for the banners to arrive, so the drag comes in the
        // middle of their movement.
        Game.Step(5);
        Game.Drag("View", new Vector2(0, 60));
        Game.StepSeconds(0.5);
        // The page must have taken the vertical drag, and the banners must still have reached the
        // second slide.
        Assert.Equal((210f, true), (area.Scrolled.X, page.Scrolled.Y > 300));
    }

    [Theory]
    [InlineData(1229, 4)]
    [InlineData(1229, 5)]
    [InlineData(1024, 5)]
    [InlineData(768, 2)]
    [InlineData(768, 4)]
    public void The_banners_are_as_wide_as_the_levels_and_no_arrow_covers_them(float width, int count)
    {
        var library = new Node("Library", _stage.Screen) { Size = new Vector2(width, 600) };
        var carousel = MenuCarousel.Put(library, _stage.Screen.Add(new ScreenBackground()));
        carousel.HeightChanged += () => carousel.MoveTo(0);
        // ToList adds the slides once. Without it, each use of the query would add new slides to
        // the carousel.
        var slides = Enumerable.Range(0, count).Select(_ => carousel.AddSlide()).ToList();
        // Half of the width that the column of levels leaves free. A column of 700 in a width of
        // 768 would give 34 on each side.
        float side = (width - Measures.GetColumnWidth(width)) / 2;
        carousel.SetSideMargin(side);
        Game.StepSeconds(0.5);
        // Ends measures from the library's left edge: adding half the width turns coordinates
        // around the middle into 0 to width.
        Assert.Equal(side, Ends(slides[0]).Left, 0.5f);

        var snap = library.GetBelow<ScrollSnap>()!;
        // Makes one move more than there are steps between slides, so the last move also tests
        // that the carousel stays at its end.
        for (int i = 0; i < count; i++)
        {
            var arrows = library.AllBelow<SimpleButton>().Select(static arrow => arrow.Node).Select(Ends).ToList();
            // Checks just the slides whose middle is within the library. Those must lie completely
            // between the margins, while slides further out may be cut off.
            foreach (var (left, right) in slides.Select(Ends).Where(slide => (slide.Left + slide.Right) / 2 is var middle && middle > 0 && middle < width))
            {
                Assert.InRange(left, side - 0.5f, right);
                Assert.InRange(right, left, width - side + 0.5f);
                // Only horizontal positions are compared, so an arrow may touch the edge of a
                // slide but not reach over it, whatever its height.
                Assert.DoesNotContain(arrows, arrow => arrow.Left < right && arrow.Right > left);
            }
            snap.MoveToNextSlide();
            Game.StepSeconds(1);
        }
        Assert.Equal(width - side, Ends(slides[^1]).Right, 0.5f);

        (float Left, float Right) Ends(Node node) =>
            (library.FromWorld(node.WorldPoint(node.Rect.Min)).X + width / 2, library.FromWorld(node.WorldPoint(node.Rect.Max)).X + width / 2);
    }

    [Theory]
    [InlineData(1)]
    // The banners are still moving.
    [InlineData(0.1)]
    public void Scrolled_banners_are_not_cut_off_after_the_window_is_resized(double seconds)
    {
        var library = new Node("Library", _stage.Screen) { Size = new Vector2(768, 600) };
        var carousel = MenuCarousel.Put(library, _stage.Screen.Add(new ScreenBackground()));
        carousel.HeightChanged += () => carousel.MoveTo(0);
        for (int i = 0; i < 5; i++) carousel.AddSlide();
        carousel.SetSideMargin(32);
        Game.StepSeconds(0.5);
        library.GetBelow<ScrollSnap>()?.MoveToNextSlide();
        Game.StepSeconds(seconds);
        // The resize comes after the move to the second slide, and the margin is set again for the
        // new width.
        library.Width = 900;
        carousel.SetSideMargin(32);
        Game.StepSeconds(0.5);
        var area = carousel.Node.GetOrAdd<ScrollArea>();
        float scrolled = area.Scrolled.X;
        // Finds the right position for the new width by going back to the start and moving one
        // slide again. The position after the resize must be the same.
        area.Scrolled = Vector2.Zero;
        library.GetBelow<ScrollSnap>()?.MoveToNextSlide();
        Game.StepSeconds(1);
        // Rules out that both values are equal merely because nothing has scrolled.
        Assert.True(scrolled > 0);
        Assert.Equal(area.Scrolled.X, scrolled, 0.5f);
    }

    [Fact]
    public void A_placeholder_takes_the_place_of_the_event_banner_only_while_there_is_no_event()
    {
        var place = new Node("Place", _stage.Screen) { Size = new Vector2(300, 146) };
        var banner = new Node("Event", place).Stretch();
        var soon = ComingSoonLiveOpsBanner.Put(place);
        var animation = new TwinsightBannerAnimation(new DefaultBannerAnimation(banner, banner.Add(new Group())), soon);
        animation.Hide(animated: true, null);
        // Hiding takes time: after 0.4 seconds the banner is still there, and the placeholder may
        // appear only once it is gone. Showing the banner again swaps the two at once, without a
        // step.
        Game.StepSeconds(0.4);
        Assert.Equal((true, false), (banner.Active, soon.Node.Active));
        Game.StepSeconds(1);
        Assert.Equal((false, true), (banner.Active, soon.Node.Active));
        animation.Show(animated: true, null);
        Assert.Equal((true, false), (banner.Active, soon.Node.Active));
    }

    [Fact]
    public void A_tooltip_closes_with_the_next_click_or_when_its_level_moves()
    {
        var tooltip = TooltipView.Put(_stage.Screen, Words.Plain("Not yet"));
        // The cell is far to the left, so a tooltip centred on it could reach over the screen's
        // edge.
        var cell = new Node("Cell", _stage.Screen) { Size = new Vector2(100), Offset = new Vector2(-400, 0) };
        cell.Add(new InputCatcher());
        cell.Add(new Button()).Clicked += () => tooltip.Show(cell);
        Open();
        var bubble = tooltip.Node.Children[0];
        Assert.True(bubble.ToScreen(bubble.Rect.Min).X >= 0, "The tooltip must not reach outside the screen.");
        Game.TapAt(new Vector2(500, 500));
        Game.Step(2);
        Assert.False(tooltip.Node.Active);
        Open();
        cell.Offset += new Vector2(0, 5);
        Game.Step(2);
        Assert.False(tooltip.Node.Active);
        Open();
        // This case comes last because the cell stays switched off and can't be used to open the
        // tooltip again.
        cell.Active = false;
        Game.Step(2);
        Assert.False(tooltip.Node.Active);

        // Checks that the tooltip is really open, so that each later check proves a new closing.
        void Open()
        {
            Game.Tap("Cell");
            Game.StepSeconds(0.5);
            Assert.True(tooltip.Node.Active);
        }
    }

    /// <summary>Creates a row of four slides, of which two and a half are visible.</summary>
    private static ScrollArea PutSlides(Node parent)
    {
        var area = new Node("View", parent) { Size = new Vector2(500, 100) }.Add(new ScrollArea { Horizontal = true, Vertical = false });
        area.Content.Add(new Row { Spacing = 10 });
        // Makes the content as wide as its row, 4 * 200 + 3 * 10 = 830. In a view of 500 that
        // leaves 330 to scroll.
        area.Content.Add(new Fitter { Width = Fit.Preferred });
        for (int i = 0; i < 4; i++) new Node("Slide", area.Content) { Size = new Vector2(200, 100) }.Add(new InputCatcher());
        ScrollSnap.Put(area);
        return area;
    }
}
