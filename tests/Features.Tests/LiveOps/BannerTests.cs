namespace Twinsight.LiveOps.Tests;

public sealed class BannerTests : IDisposable
{
    private readonly EventsStage _stage = new();
    private Node? _place;
    private LiveOpsBanner? _banner;

    public void Dispose() => _stage.Dispose();

    private Headless Game => _stage.Game;

    private LiveOpsBanner Banner => _banner ?? throw new InvalidOperationException("There is no menu.");

    private bool IsSeen => _place is { ActiveInTree: true };

    [Fact]
    public void The_banner_appears_with_its_event_and_opens_it()
    {
        OpenMenu();
        Assert.Equal((true, LiveOpsBannerState.Active), (IsSeen, Banner.State));
        Assert.Contains("6d 23h", _place?.AllBelow<Text>().Select(text => text.Content) ?? []);
        Assert.Single(_stage.Told, line => line.StartsWith("liveops_show_banner") && line.Contains("ready"));
        Press("Event/Foot/Button");
        Assert.Equal("event_tutorial_popup", _stage.Events.WindowsManager.GetTop()?.ScreenId);
    }

    [Theory]
    [InlineData(0)]
    // After ten minutes the download has been given up.
    [InlineData(600)]
    public void Clicking_the_banner_of_an_event_that_is_not_loaded_yet_waits_for_it(int seconds)
    {
        _stage.Server.FailingAddress = "packs/72";
        OpenMenu();
        Game.StepSeconds(seconds);
        Assert.True(IsSeen);
        Press("Event/Foot/Button");
        Assert.Contains("loading", _stage.Heard);
        _stage.Server.FailingAddress = "-";
        Game.StepSeconds(35);
        Assert.Contains("ready", _stage.Heard);
        Assert.Equal(2, _stage.Told.Count(line => line.StartsWith("liveops_show_banner")));
    }

    [Theory]
    [InlineData(0, "nothing")]
    [InlineData(1, "partially")]
    [InlineData(10, "all")]
    public void The_end_of_an_event_is_announced_once(int won, string how)
    {
        OpenMenu();
        for (int i = 0; i < won; i++) _stage.Win(i);
        _stage.Start(TimeSpan.FromDays(7) + TimeSpan.FromHours(1));
        OpenMenu();
        Assert.Equal(how + "_finished_event_popup", _stage.Events.WindowsManager.GetTop()?.ScreenId);
        Assert.Equal(LiveOpsBannerState.ActiveStub, Banner.State);
        Assert.Contains(won == 10 ? "All done!" : "Time’s up", _place?.AllBelow<Text>().Select(text => text.Content) ?? []);
        int sounds = 0;
        ClickSound.PlayAction = () => sounds++;
        for (int i = 0; i < 3; i++) Game.Type(Key.Escape);
        // The banner keeps the event's name while it fades out.
        Assert.Equal((true, true), (IsSeen, _place?.AllBelow<Text>().Exists(static text => text.Content == "Lantern Island")));
        Game.StepSeconds(1);
        Assert.Equal(1, sounds);
        Assert.Single(_stage.Told, static line => line.StartsWith("liveops_popup_close"));
        Assert.Equal((false, null), (IsSeen, _stage.Events.CurrentEvent));
        Assert.Equal([7], _stage.Data.GetValue("LiveOps.CommonProgress", new LiveOpsCommonProgress()).FinishedEvents.Select(ev => ev.Id));
    }

    [Fact]
    public void The_end_of_an_event_with_only_hints_as_rewards_shows_a_picture_too()
    {
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: []);
        OpenMenu();
        for (int i = 0; i < 10; i++) _stage.Win(i);
        _stage.Start();
        OpenMenu();
        Assert.Equal("all_finished_event_popup", _stage.Events.WindowsManager.GetTop()?.ScreenId);
        Assert.NotNull(Game.Find("Medallion/Disc/Picture").Get<Image>()?.Picture);
    }

    [Fact]
    public void An_event_that_ended_long_ago_is_not_announced()
    {
        OpenMenu();
        _stage.Win(0);
        _stage.Start(TimeSpan.FromDays(10));
        OpenMenu();
        Assert.Equal((false, null), (IsSeen, _stage.Events.WindowsManager.GetTop()));
        Assert.Single(_stage.Data.GetValue("LiveOps.CommonProgress", new LiveOpsCommonProgress()).FinishedEvents);
    }

    private void OpenMenu()
    {
        if (_place == null || _place.IsDestroyed) _stage.Start();
        _place = new Node("Place", new Node("Menu").Add(new Canvas()).Node) { Size = new Vector2(340, 150) };
        _banner = LiveOpsBanner.Put(_place, _stage.Events);
        Banner.Show();
        Banner.Subscribe();
        Banner.ShowPopup();
        Game.StepSeconds(1);
    }

    private void Press(string name)
    {
        Game.Tap(name);
        Game.StepSeconds(1);
    }
}
