/*
 * Follows links from the launch or from the device through DeepLinkManager to its ScreenOpener.
 * The tests put their own opener there, which notes each link in _asked and returns whether a
 * screen was opened. StartWith has to do this in a narrow gap: after the game has set its own
 * opener and before the menu appears. The constructor has already started the game once, so tests
 * that skip StartWith work in that first level.
 */
namespace Twinsight.Game.Tests;

/// <summary>Tests the links with which the game is opened.</summary>
public sealed class LinkTests : IDisposable
{
    private readonly GameStage _stage = new();
    private readonly List<string> _asked = [];
    /// <summary>
    /// What the opener of StartWith answers: true means that a screen was opened for the link.
    /// </summary>
    private bool _isOpened;

    public LinkTests() => _stage.Start();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Every_link_reaches_the_game_once()
    {
        StartWith("twinsight://first");
        Assert.Equal(["twinsight://first"], _asked);
        // Losing and regaining the focus must not deliver the link again, and neither must loading
        // the menu below.
        LookAway();
        _stage.Game.StepSeconds(1);
        _stage.Game.App.Device.OpenLink("twinsight://second");
        LookAway();
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(1);
        Assert.Equal(["twinsight://first", "twinsight://second"], _asked);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        // The last link stays stored after its delivery, so a stored link alone is no sign that
        // one is still waiting.
        Assert.Equal("twinsight://second", _stage.Get<DeepLinkManager>().CachedDeepLink);
    }

    [Theory]
    [InlineData("")]
    [InlineData("twinsight://first")]
    public void The_first_menu_opens_the_last_link_received_during_the_splash(string startedWith)
    {
        StartWith(startedWith, "twinsight://second");
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(1);
        Assert.Equal(["twinsight://second"], _asked);
    }

    [Fact]
    public void A_link_received_during_the_first_level_is_not_opened_later()
    {
        _stage.Get<DeepLinkManager>().ScreenOpener = wanted =>
        {
            _asked.Add(wanted);
            return false;
        };
        _stage.Game.App.Device.OpenLink("twinsight://late");
        // Forgets what was asked during the level, so that only a later attempt in the menu can
        // fail the test. The opener refused the link, and even so it must not be tried again.
        _asked.Clear();
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.Game.StepSeconds(1);
        Assert.Empty(_asked);
    }

    [Fact]
    public void A_link_closes_the_menu_but_not_an_alert()
    {
        StartWith("");
        _isOpened = true;
        var windows = _stage.Get<WindowsManager>();
        windows.Open<AlertPopupController>(isPopup: true);
        _stage.Game.App.Device.OpenLink("twinsight://event");
        // While the alert is open, the opener is not even asked.
        Assert.Empty(_asked);
        windows.Close<AlertPopupController>();
        _stage.Game.StepSeconds(1);
        // The link is sent a second time, and one entry is expected in total: the one refused
        // during the alert is not made up for after closing.
        _stage.Game.App.Device.OpenLink("twinsight://event");
        _stage.Game.Step(2);
        Assert.Equal(["twinsight://event"], _asked);
        // The opener returned true, so the menu has made way for the link's screen.
        Assert.Null(windows.GetTop());
    }

    /// <summary>Starts the game with a link and waits for the menu. The test itself stands in for the code that opens the screens of links.</summary>
    private void StartWith(string link, string duringSplash = "")
    {
        _stage.Link = link;
        _stage.Open();
        // An opener set before the game has set its own would be replaced again.
        _stage.Game.StepUntil(static () => ProjectContext.GetInstance<DeepLinkManager>() is { ScreenOpener: not null });
        _stage.Get<DeepLinkManager>().ScreenOpener = wanted =>
        {
            _asked.Add(wanted);
            return _isOpened;
        };
        _stage.Game.App.Device.OpenLink(duringSplash);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
    }

    /// <summary>
    /// Takes the focus away and gives it back, then steps a few frames so that a repeated delivery
    /// would show up.
    /// </summary>
    private void LookAway()
    {
        _stage.Game.App.SetFocus(false);
        _stage.Game.App.SetFocus(true);
        _stage.Game.Step(5);
    }
}
