/*
 * Tests the helper that passes frame updates on to services, watches the network and switches
 * languages. The helper sits on a node of a headless game, so its work happens only when a test
 * steps that game.
 */
namespace Twinsight.Game.Tests;

public sealed class ZentHelperTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly ZentHelper _zentHelper;

    public ZentHelperTests()
    {
        // A fixed starting state, set before the helper exists, keeps the network of the computer
        // that runs the tests out of the results.
        _game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        _zentHelper = new Node(nameof(ZentHelper)).Add(new ZentHelper());
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Services_are_updated_once_a_frame_in_every_scene()
    {
        int beats = 0;
        _zentHelper.UpdateEvent += () => beats++;
        _game.App.Scenes.Add(1, "Next", _ => { });
        _game.App.Scenes.Load(1);
        _game.Step(5);
        // One beat for each of the five frames: loading a scene neither loses an update nor
        // doubles one.
        Assert.Equal(5, beats);
    }

    [Fact]
    public void A_service_that_throws_does_not_stop_the_updates_of_others()
    {
        int beats = 0;
        // The failing handler is added first, because a plain event call would stop there and
        // never reach the counter.
        _zentHelper.UpdateEvent += () => throw new InvalidOperationException("on purpose");
        _zentHelper.UpdateEvent += () => beats++;
        _game.Step(2);
        Assert.Equal(2, beats);
    }

    [Fact]
    public void The_network_is_checked_twice_a_second_and_only_changes_are_reported()
    {
        var told = new List<Reachability>();
        _zentHelper.OnChangeNetworkReachability += told.Add;
        // Stops the game time, so the check has to run on real time, as it must while the game is
        // paused.
        _game.App.Clock.Scale = 0;
        _game.StepSeconds(1.2);
        Assert.Empty(told);
        _game.App.Http.ReachabilityOverride = Reachability.None;
        // One frame is too short for the next half-second check, so the change is not reported
        // yet.
        _game.Step();
        Assert.Empty(told);
        _game.StepSeconds(2);
        Assert.Equal([Reachability.None], told);
    }

    [Theory]
    [InlineData("en", "de", "ar")]
    [InlineData("ar", "en", "ja")]
    public void The_first_language_follows_the_last_one(string current, string next, string previous)
    {
        var provider = new LocalizationTextFileProvider(new LanguageDetector(_game.App.Device), LocalizationRichFiles.Load(), null);
        provider.Initialize();
        var languages = new LocalizationController(provider);
        languages.Initialize();
        languages.SetLanguage(current);
        _zentHelper.Init(languages);
        _zentHelper.NextLanguage();
        Assert.Equal(next, languages.GetActual());
        // NextLanguage has moved on, so the start is set again. From "ar", the first language,
        // going back wraps around to "ja".
        languages.SetLanguage(current);
        _zentHelper.PrevLanguage();
        Assert.Equal(previous, languages.GetActual());
    }
}
