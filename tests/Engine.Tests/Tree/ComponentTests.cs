using Twinsight.Engine;

namespace Twinsight.Engine.Tests.Tree;

public sealed class ComponentTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Hooks_come_in_order_and_once()
    {
        var node = new Node("Node") { Active = false };
        var diary = node.Add(new Diary(_calls));
        Assert.Empty(_calls);

        node.Active = true;
        Assert.Equal(["create", "enable"], _calls);
        _game.Step(2);
        node.Active = false;
        node.Active = true;
        node.Destroy();
        Assert.True(diary.IsAlive());
        _game.Step();

        Assert.Equal(["create", "enable", "start", "update", "update", "disable", "enable", "update", "disable", "destroy"], _calls);
        Assert.False(node.IsAlive());
        Assert.False(diary.IsAlive());
    }

    [Fact]
    public void A_failing_hook_is_logged_with_its_path_and_stops_nobody()
    {
        var lines = new List<string>();
        void Listen(LogLevel level, string text) => lines.Add(text);
        Log.Written += Listen;
        try
        {
            new Node("Bad", new Node("Top")).Add(new Troublemaker());
            new Node("Good").Add(new Diary(_calls));
            _game.Step(2);
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.Equal(2, _calls.Count(c => c == "update"));
        Assert.Contains(lines, l => l.Contains("Top/Bad"));
    }

    [Fact]
    public void Loading_a_scene_replaces_the_old_one_but_not_what_lasts()
    {
        Scene? activeDuringCreate = null;
        _game.App.Scenes.Add(1, "Menu", root => new Node("Old", root));
        _game.App.Scenes.Add(2, "Game", root => new Node("New", root).Add(new Probe(() => activeDuringCreate = _game.App.Scenes.Active)));
        _game.App.Scenes.Load("Menu");
        _game.Step();
        var old = _game.App.Scenes.Active.Root.Find("Old")!; // built by the scene above
        var kept = new Node("Kept");
        kept.KeepForever();

        _game.App.Scenes.Load(2);
        Assert.True(old.IsAlive());
        _game.Step();
        Assert.False(old.IsAlive());
        Assert.True(kept.IsAlive());
        Assert.Equal("Game", activeDuringCreate?.Name);
    }

    private sealed class Diary(List<string> calls) : Component
    {
        protected override void OnCreate() => calls.Add("create");
        protected override void OnEnable() => calls.Add("enable");
        protected override void OnStart() => calls.Add("start");
        protected override void OnUpdate() => calls.Add("update");
        protected override void OnDisable() => calls.Add("disable");
        protected override void OnDestroy() => calls.Add("destroy");
    }

    private sealed class Troublemaker : Component
    {
        protected override void OnUpdate() => throw new InvalidOperationException("on purpose");
    }

    private sealed class Probe(Action onCreate) : Component
    {
        protected override void OnCreate() => onCreate();
    }
}
