namespace Twinsight.Framework.Tests.UI.Windows;

public sealed class SlidedPopUpTests : IDisposable
{
    // From one page to the next: they go out of sight at the card's edges.
    private const float Step = 300 + 2 * PopupBody.Edge;

    private readonly WindowStage _stage = new(0);

    public SlidedPopUpTests()
    {
        _stage.Settings.Add(Tour.Build);
        _stage.Play("A");
    }

    [Fact]
    public void Button_finger_and_back_key_turn_the_pages()
    {
        var tour = Open(1, 2, 3);
        _stage.Game.Tap("Buttons/Button");
        _stage.Play("wait");
        _stage.Game.Drag("Pages", new Vector2(-200, 0));
        _stage.Play("wait");
        Assert.Equal(-2 * Step, tour.Parts.Strip.Offset.X, 0.01f);
        _stage.Game.Type(Key.Escape);
        _stage.Play("wait");
        Assert.Equal(["1>2", "2>3", "3>2"], tour.Steps);
        Assert.Equal((1, -Step), (tour.Parts.ActiveDot.Index, tour.Parts.Strip.Offset.X));

        _stage.Game.Tap("Buttons/Button");
        _stage.Play("wait");
        _stage.Game.Tap("Buttons/Button");
        Assert.False(_stage.Manager.IsOpened<Tour>());
        Assert.Equal(5, tour.Sounds);
    }

    [Theory]
    [InlineData(0, 120)]
    [InlineData(1, -120)]
    public void Beyond_the_first_and_the_last_page_there_is_nothing(int page, int way)
    {
        var tour = Open(1, 2);
        tour.Snap(page);
        _stage.Game.Drag("Pages", new Vector2(way, 0));
        Assert.InRange(Math.Abs(tour.Parts.Strip.Offset.X + page * Step), 50, 120);
        _stage.Play("wait");
        Assert.Equal(-page * Step, tour.Parts.Strip.Offset.X);
        Assert.Single(tour.Steps);
    }

    [Fact]
    public void Pages_that_are_wanted_again_are_kept()
    {
        var tour = Open(1, 2);
        var second = tour.Parts.Strip.Children[1];
        _stage.Play("back");
        Open(2, 3, 4);
        Assert.Equal(["2", "3", "4"], tour.Parts.Strip.Children.Select(c => c.Name));
        Assert.Same(second, tour.Parts.Strip.Children[0]);
        Assert.Equal(3, tour.Parts.Dots.Children.Count(d => d.Active));

        _stage.Play("back");
        Open(4);
        Assert.False(tour.Parts.Dots.Active);
        _stage.Game.Tap("Buttons/Button");
        Assert.False(_stage.Manager.IsOpened<Tour>());
    }

    public void Dispose() => _stage.Dispose();

    private Tour Open(params int[] pages)
    {
        var settings = new PagesSettings(new SlidedPages { Pages = [.. pages.Select(id => new SlidedPages.TutorialPage(id, new Template($"{id}", _ => { })))] });
        var tour = _stage.Manager.Open<Tour, PagesSettings>(settings, isPopup: true);
        _stage.Play("wait");
        return tour;
    }

    private sealed class Tour(SlidedPopUpParts parts) : SlidedPopUpVc<PagesSettings>(parts)
    {
        public List<string> Steps { get; } = [];

        public int Sounds { get; private set; }

        public override string ScreenId => "Tour";

        public static Tour Build(Node window) => new(SlidedPopUpParts.Put(window, new Vector2(300, 200), Words.Plain("Next"), Words.Plain("OK")));

        protected override void RequestButtonSound() => Sounds++;

        protected override void SendOnBoardingStep(int stepNumber, int fromPage) => Steps.Add($"{fromPage}>{stepNumber}");
    }
}
