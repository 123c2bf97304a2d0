/*
 * Drives a popup with several pages by button, swipe and Escape, and checks its strip, its dots
 * and the steps it reports. Tour is a minimal subclass that records each reported page change as
 * "from>to". Open builds one page per number and waits for the popup; the manager hands out the
 * same Tour again, so tests keep using their first reference after reopening it. Page numbers here
 * start at 1, whereas CurrentIndex starts at 0.
 */
namespace Twinsight.Framework.Tests.UI.Windows;

public sealed class SlidedPopUpTests : IDisposable
{
    // The distance from one page to the next; pages disappear at the edges of the popup.
    private const float Step = 300 + 2 * PopupBody.Edge;

    private readonly WindowStage _stage = new(0);
    private int _sounds;

    public SlidedPopUpTests()
    {
        _stage.Settings.Add(Tour.Build);
        ClickSound.PlayAction = () => _sounds++;
        _stage.Play("A");
    }

    [Fact]
    public void Pages_turn_by_button_swipe_and_escape()
    {
        var tour = Open(1, 2, 3);
        _stage.Game.Tap("Buttons/Button");
        _stage.Play("wait");
        _stage.Game.Drag("Pages", new Vector2(-200, 0));
        _stage.Play("wait");
        Assert.Equal(-2 * Step, tour.Parts.Strip.Offset.X, 0.01f);
        _stage.Game.Drag("Pages", new Vector2(200, 0));
        _stage.Play("wait");
        Assert.Equal(["1>2", "2>3", "3>2"], tour.Steps);
        Assert.Equal((1, -Step), (tour.Parts.Dots.CurrentIndex, tour.Parts.Strip.Offset.X));

        _stage.Game.Tap("Buttons/Button");
        _stage.Play("wait");
        _stage.Game.Tap("Buttons/Button");
        Assert.False(_stage.Manager.IsOpened<Tour>());
        // Three button taps, the last of which closes the popup, and two swipes make five sounds.
        Assert.Equal(5, _sounds);

        Open(1, 2).Snap(1);
        // The first Escape turns from index 1 back to 0. The second finds no earlier page and must
        // leave the popup open at index 0.
        for (int i = 0; i < 2; i++)
        {
            _stage.Game.Type(Key.Escape);
            _stage.Play("wait");
            Assert.Equal((true, 0), (_stage.Manager.IsOpened<Tour>(), tour.Parts.Dots.CurrentIndex));
        }
    }

    [Theory]
    [InlineData(0, 120)]
    [InlineData(1, -120)]
    public void Swiping_beyond_the_first_or_last_page_springs_back(int page, int way)
    {
        var tour = Open(1, 2);
        tour.Snap(page);
        _stage.Game.Drag("Pages", new Vector2(way, 0));
        // Read before the wait, while the strip is still pulled away from its resting place at
        // -page * Step.
        Assert.InRange(Math.Abs(tour.Parts.Strip.Offset.X + page * Step), 50, 120);
        _stage.Play("wait");
        Assert.Equal(-page * Step, tour.Parts.Strip.Offset.X);
        Assert.Single(tour.Steps);
    }

    [Fact]
    public void Pages_that_are_shown_again_are_reused()
    {
        var tour = Open(1, 2);
        var second = tour.Parts.Strip.Children[1];
        _stage.Play("back");
        Open(2, 3, 4);
        Assert.Equal(["2", "3", "4"], tour.Parts.Strip.Children.Select(c => c.Name));
        // Page 2 was at index 1 and is now the first page, but must still be the same node.
        Assert.Same(second, tour.Parts.Strip.Children[0]);
        Assert.Equal(3, tour.Parts.Dots.Node.Children.Count(d => d.Active));

        _stage.Play("back");
        Open(4);
        Assert.False(tour.Parts.Dots.Node.Active);
        _stage.Game.Tap("Buttons/Button");
        Assert.False(_stage.Manager.IsOpened<Tour>());
    }

    [Fact]
    public void A_popup_reopened_during_its_last_page_turn_starts_at_the_first_page()
    {
        var tour = Open(1, 2);
        // There is no wait between these taps and the reopening, so the page turn is still under
        // way. Open then waits, which would reveal a leftover turn that moves the strip.
        for (int i = 0; i < 2; i++) _stage.Game.Tap("Buttons/Button");
        Open(1, 2);
        Assert.Equal((0, 0f), (tour.Parts.Dots.CurrentIndex, tour.Parts.Strip.Offset.X));
    }

    /// <summary>The widths of all visible dots; the current dot is 26 wide.</summary>
    [Theory]
    [InlineData(7, 3, "10 10 10 26 10 10 10")]
    [InlineData(8, 0, "26 10 10 7 4")]
    [InlineData(8, 1, "10 26 10 7 4")]
    [InlineData(8, 2, "7 10 26 10 7 4")]
    [InlineData(8, 4, "4 7 10 26 10 7 4")]
    [InlineData(8, 7, "4 7 10 10 26")]
    public void With_many_pages_only_the_nearest_ones_have_dots(int pages, int current, string widths)
    {
        var tour = Open([.. Enumerable.Range(1, pages)]);
        // For 8 pages and index 2, the neighbours are 10 wide, the dots two away 7, and the one
        // three away 4; indices 6 and 7 get none. At either end the row keeps five dots, as in "26
        // 10 10 7 4".
        tour.Snap(current);
        Assert.Equal(widths, string.Join(' ', tour.Parts.Dots.Node.Children.Where(d => d.Active).Select(d => MathF.Round(d.Width))));
    }

    public void Dispose()
    {
        // PlayAction is static and would otherwise keep counting for this instance after the test.
        ClickSound.PlayAction = null;
        _stage.Dispose();
    }

    private Tour Open(params int[] pages)
    {
        var settings = new PagesSettings(
            new SlidedPages { Pages = [.. pages.Select(id => new SlidedPages.TutorialPage(id, new Template($"{id}", _ => { })))] });
        var tour = _stage.Manager.Open<Tour, PagesSettings>(settings, isPopup: true);
        _stage.Play("wait");
        return tour;
    }

    private sealed class Tour(SlidedPopUpParts parts) : SlidedPopUpVc<PagesSettings>(parts)
    {
        public List<string> Steps { get; } = [];

        public override string ScreenId => "Tour";

        public static Tour Build(Node window) => new(SlidedPopUpParts.Put(window, new Vector2(300, 200), Words.Plain("Next"), Words.Plain("OK")));

        protected override void SendOnBoardingStep(int stepNumber, int fromPage) => Steps.Add($"{fromPage}>{stepNumber}");
    }
}
