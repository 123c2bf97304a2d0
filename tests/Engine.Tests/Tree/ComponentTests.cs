/*
 * Checks the life of components, nodes and scenes: the order of hooks, what happens when one
 * throws, and when objects are destroyed or freed. The tests step a game without a screen, because
 * destroying a node and loading or unloading a scene take effect only in the next frame. Small
 * components at the end of the class write down their hook calls, throw on purpose or run an
 * action while they are created, and the tests compare the record with the expected order.
 */
namespace Twinsight.Engine.Tests.Tree;

public sealed class ComponentTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Component_hooks_run_once_and_in_order()
    {
        var node = new Node("Node") { Active = false };
        var diary = node.Add(new CallRecorder(_calls));
        // Nothing is called on an inactive node, not even the hook for creation.
        Assert.Empty(_calls);

        node.Active = true;
        Assert.Equal(["create", "enable"], _calls);
        _game.Step(2);
        node.Active = false;
        node.Active = true;
        node.Destroy();
        // Destroying only marks the node: it lives on through the next frame and gets one more
        // update there.
        Assert.True(diary.IsAlive());
        _game.Step();

        // Enabling again repeats neither "create" nor "start". The third update belongs to the
        // frame that ends with "disable" and "destroy".
        Assert.Equal(["create", "enable", "start", "update", "update", "disable", "enable", "update", "disable", "destroy"], _calls);
        Assert.False(node.IsAlive());
        Assert.False(diary.IsAlive());
    }

    [Fact]
    public void An_exception_in_a_hook_is_logged_once_with_the_path_of_its_node_and_stops_no_other_component()
    {
        var lines = new List<string>();
        void Listen(LogLevel level, string text) => lines.Add(text);
        Log.Written += Listen;
        try
        {
            new Node("Bad", new Node("Top")).Add(new Troublemaker());
            new Node("Good").Add(new CallRecorder(_calls));
            _game.Step(2);
        }
        finally
        {
            // The listener must go even if a step throws, or it would also collect the lines of
            // later tests.
            Log.Written -= Listen;
        }
        Assert.Equal(2, _calls.Count(c => c == "update"));
        // Both hooks fail in each of the two frames, which makes four exceptions, but only the
        // first one of each hook is logged. The name of the hook stands between "failed in " and
        // the semicolon.
        Assert.Equal(["Update", "LateUpdate"], lines.Where(l => l.Contains("Top/Bad")).Select(l => l.Split("failed in ")[1].Split(';')[0]));
    }

    [Fact]
    public void The_pictures_of_a_scene_are_freed_with_it()
    {
        _game.App.Scenes.KeepsMemory = false;
        var pictures = new List<WeakReference>();
        _game.App.Scenes.Add(1, "Album", root =>
        {
            root.Add(new Canvas());
            for (int i = 0; i < 5; i++)
            {
                var picture = new Texture(SKImage.Create(new SKImageInfo(10, 10)));
                // A weak reference doesn't keep the picture alive, and the only strong local
                // variable is inside this callback. From here on the scene has to hold the
                // pictures.
                pictures.Add(new WeakReference(picture));
                new Node("Picture", root).At(0, 0, 10, 10).Add(new Image(picture));
            }
        });
        _game.App.Scenes.Add(2, "Menu", _ => { });
        _game.App.Scenes.Load(1);
        _game.Step();
        _game.TakePicture().Dispose();
        _game.Step();
        Assert.All(pictures, picture => Assert.True(picture.IsAlive));

        _game.App.Scenes.Load(2);
        _game.Step();
        // The new scene is drawn too, so that nothing kept from the last drawing can hold the old
        // pictures.
        _game.TakePicture().Dispose();
        _game.StepSeconds(5);
        Assert.All(pictures, picture => Assert.False(picture.IsAlive));
    }

    [Fact]
    public void Loading_a_scene_destroys_the_old_one_except_for_permanent_nodes()
    {
        Scene? activeDuringCreate = null;
        _game.App.Scenes.Add(1, "Menu", root => new Node("Old", root));
        // The action runs while the scene is being built and records which scene is active at that
        // moment: it must already be the new one.
        _game.App.Scenes.Add(2, "Game", root => new Node("New", root).Add(new Probe(() => activeDuringCreate = _game.App.Scenes.Active)));
        _game.App.Scenes.Load(1);
        _game.Step();
        var old = _game.App.Scenes.Active.Root.Find("Old")!; // created with the first scene
        var kept = new Node("Kept");
        kept.KeepBetweenScenes();

        _game.App.Scenes.Load(2);
        // Loading is only a request; the old scene stays until the next step.
        Assert.True(old.IsAlive());
        _game.Step();
        Assert.False(old.IsAlive());
        Assert.True(kept.IsAlive());
        Assert.Equal("Game", activeDuringCreate?.Name);
    }

    [Fact]
    public void A_second_scene_can_be_loaded_and_unloaded_beside_the_active_one()
    {
        var scenes = _game.App.Scenes;
        var gone = new List<string>();
        scenes.Unloaded += s => gone.Add(s.Name);
        scenes.Add(1, "Menu", root => new Node("Menu", root));
        // The exception comes after the node was made. The scene must still count as loaded, and
        // the active one beside it must go on.
        scenes.Add(2, "Offer", root => { new Node("Offer", root); throw new InvalidOperationException("on purpose"); });
        scenes.Load(1);
        scenes.Load(2, beside: true);
        _game.Step();
        Assert.Equal(["Menu", "Offer"], scenes.Loaded.Select(s => s.Name));
        Assert.Equal("Menu", scenes.Active.Name);

        scenes.Unload(scenes.Loaded[1]);
        Assert.Empty(gone);
        _game.Step();
        Assert.Equal(["Offer"], gone);
        Assert.Equal(["Menu"], scenes.Loaded.Select(s => s.Name));
        // The active scene can't be unloaded, only replaced by another load.
        Assert.Throws<ArgumentException>(() => scenes.Unload(scenes.Active));

        scenes.Load(1);
        _game.Step();
        // Loading the active scene again replaces it as well, so its old instance is reported as
        // unloaded.
        Assert.Equal(["Offer", "Menu"], gone);
    }

    [Theory]
    [InlineData("moves")]
    [InlineData("is destroyed")]
    [InlineData("is removed")]
    public void No_component_is_skipped_when_a_neighbour(string happens)
    {
        // The parent stays inactive until everything is built. Activating it then calls the
        // creation hooks in one pass, during which the first component changes the very list that
        // is being walked through.
        var parent = new Node("Parent") { Active = false };
        var child = happens == "is removed" ? parent : new Node("First", parent);
        Component? first = null;
        first = child.Add(new Probe(happens switch
        {
            "moves" => child.ToFront,
            "is destroyed" => child.DestroyNow,
            _ => () => first!.Remove(), // assigned before the node becomes active
        }));
        // For a removal, both components sit on the same node, so the list of components changes;
        // in the other cases it is the parent's list of children.
        var next = (happens == "is removed" ? parent : new Node("Second", parent)).Add(new CallRecorder(_calls));
        parent.Active = true;
        Assert.True(next.IsActive);
        // Each hook must be called exactly once: a shifted list could lead to a skipped neighbour
        // or to a second call.
        Assert.Equal(["create", "enable"], _calls);
    }

    private sealed class CallRecorder(List<string> calls) : Component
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

        /// <summary>
        /// Fails through the other hook, so both throw the same exception and only the hook's name
        /// in the log tells them apart.
        /// </summary>
        protected override void OnLateUpdate() => OnUpdate();
    }

    private sealed class Probe(Action onCreate) : Component
    {
        protected override void OnCreate() => onCreate();
    }
}
