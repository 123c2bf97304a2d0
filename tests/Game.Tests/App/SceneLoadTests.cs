/*
 * Checks the order and timing of a scene change. The clean-up callbacks, the request event and the
 * loaders of two scenes all write into one list of calls, which the tests compare. LoadScene
 * cleans up at once, and the new scene follows only when the headless game is stepped.
 */
namespace Twinsight.Game.Tests;

public sealed class SceneLoadTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly List<string> _calls = [];
    private readonly SceneLoadHelper _scenes;

    public SceneLoadTests()
    {
        _scenes = new SceneLoadHelper(() => _calls.Add("banner"), () => _calls.Add("windows"), () => _calls.Add("sounds"));
        _scenes.LoadSceneRequest += scene => _calls.Add($"request {scene}");
        _game.App.Scenes.Add((int)Scenes.Menu, "Menu", _ => _calls.Add("menu"));
        _game.App.Scenes.Add((int)Scenes.Game, "Game", _ => _calls.Add("game"));
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void The_old_scene_is_cleaned_up_first_and_the_new_one_loads_a_tenth_of_a_second_later(float timeScale)
    {
        // With a scale of 0 game time stands still, so the delay must not depend on it. Otherwise
        // a paused game could not change scenes.
        _game.App.Clock.Scale = timeScale;
        _scenes.LoadScene(Scenes.Menu);
        Assert.Equal(["request Menu", "banner", "windows", "sounds"], _calls);
        _game.StepSeconds(0.08);
        // After 0.08 seconds there are just the four clean-up calls. The next step reaches 0.12
        // seconds, past the delay.
        Assert.Equal(4, _calls.Count);
        _game.StepSeconds(0.04);
        Assert.Equal("menu", _calls[^1]);
    }

    [Fact]
    public void Of_two_scenes_requested_at_once_only_the_last_one_loads()
    {
        _scenes.LoadScene(Scenes.Game);
        _scenes.LoadScene(Scenes.Menu);
        _game.StepSeconds(0.3);
        Assert.Equal(["menu"], _calls.FindAll(static call => call is "menu" or "game"));
    }

    [Fact]
    public void Loading_a_level_keeps_the_banner()
    {
        _scenes.LoadScene(Scenes.Game);
        Assert.Equal(["request Game", "windows", "sounds"], _calls);
        Assert.Same(_scenes, SceneLoadHelper.Instance);
    }
}
