/*
 * Tests how services are bound and found in the global ProjectContext and in the SceneContext of
 * the current scene. The constructor registers a template for the project context and three
 * scenes, and the tests load scenes by number with Load. The project binds the string "project"
 * and a Level binds "level", so the string that is found tells which context answered. Contexts
 * are reached through static members, so each test creates its own Headless and disposes it.
 */
namespace Twinsight.Framework.Tests.Core;

public sealed class ContainerTests : IDisposable
{
    private readonly Headless _game = new();
    private int _projects;

    public ContainerTests()
    {
        // The template is built when the context is first needed. Counting the builds shows
        // whether a second global context was ever created.
        _game.App.Resources.Add(nameof(ProjectContext), new Template("Root", node =>
        {
            _projects++;
            node.Add(new Project());
        }));
        _game.App.Scenes.Add(1, "Level", root => new Node("Context", root).Add(new Level()));
        _game.App.Scenes.Add(4, "Root", root => root.Add(new Level()));
        _game.App.Scenes.Add(2, "Empty", root => new Node("Nothing", root));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_service_of_the_scene_replaces_the_global_one_until_the_scene_ends()
    {
        Assert.Equal("project", ProjectContext.GetInstance<string>());
        Assert.Equal("ProjectContext", ProjectContext.Instance.Node.Name);
        int found = 0;
        ProjectContext.Instance.SceneContextInitialized += () => found++;

        Load(1);
        Assert.Equal("level", ProjectContext.GetInstance<string>());
        Assert.NotNull(ProjectContext.GetInstance<Version>());
        Assert.True(found > 0);
        // A scene loaded beside the current one leaves the services of the first scene in place.
        _game.App.Scenes.Load(2, beside: true);
        _game.Step();
        Assert.Equal("level", ProjectContext.GetInstance<string>());

        // Scene 2 has no context, so the event must stay silent and the global service must show
        // again.
        found = 0;
        Load(2);
        Assert.Equal("project", ProjectContext.GetInstance<string>());
        Assert.Null(ProjectContext.GetInstance<Random>());
        Assert.Equal(0, found);
        // Here the context sits on the root node itself and not on a child, and it must be found
        // there too.
        Load(4);
        Assert.Equal("level", ProjectContext.GetInstance<string>());
    }

    [Fact]
    public void Binding_a_service_twice_quits_the_program_with_the_reason()
    {
        var project = (Project)ProjectContext.Instance;
        // BindLate goes through Install, so the exception reaches the caller and the program also
        // quits with a message naming the context and the type.
        Assert.Throws<ArgumentException>(project.BindLate);
        Assert.True(_game.App.IsQuitting);
        Assert.Matches("Project could not .* String", _game.App.Failure);
    }

    [Fact]
    public void A_scene_that_cannot_bind_its_services_quits_the_program_with_the_reason()
    {
        _game.App.Scenes.Add(5, "Twice", root => root.Add(new Twice()));
        // Unlike a late binding, a failure while a scene loads does not throw to the caller; it
        // shows only in Failure.
        Load(5);
        Assert.Matches("Twice could not .* Version", _game.App.Failure);
    }

    [Fact]
    public void A_missing_service_is_reported_with_its_caller_and_all_bound_services()
    {
        Load(1);
        Assert.Equal("level", ProjectContext.Require<string>());
        var message = Assert.Throws<InvalidOperationException>(() => ProjectContext.Require<ICloneable>()).Message;
        // The message begins with the class and method that asked, so the expected text is built
        // from their names.
        Assert.StartsWith(
            $"{nameof(ContainerTests)}.{nameof(A_missing_service_is_reported_with_its_caller_and_all_bound_services)} needs a service bound as ICloneable", message);
        // String is bound by both the project and the scene but is listed once.
        Assert.EndsWith("bound as String, Version.", message);
    }

    [Fact]
    public void A_second_binding_of_a_type_is_an_error_and_the_first_one_stays()
    {
        var project = ProjectContext.Instance;
        Assert.Throws<ArgumentException>(() => project.Bind("other"));
        // A service may be bound as null, and GetInstance then gives the same answer as for a type
        // that was never bound.
        project.Bind<Uri?>(null);
        Assert.Null(ProjectContext.GetInstance<Uri>());
        Assert.Equal("project", ProjectContext.GetInstance<string>());
        // Services are found by the exact type they were bound as: the bound string is not found
        // as an object.
        Assert.Null(ProjectContext.GetInstance<object>());
    }

    [Fact]
    public void During_binding_only_the_services_bound_so_far_are_found()
    {
        Load(1);
        // The project asks for a service in the middle of its own binding. It gets what is bound
        // so far, and the request does not start the binding again.
        Assert.Equal("project", ((Project)ProjectContext.Instance).SeenWhileBinding);
        Assert.Equal(1, ((Project)ProjectContext.Instance).Bindings);
    }

    [Fact]
    public void A_second_project_context_destroys_itself()
    {
        var first = ProjectContext.Instance;
        var second = new Node("Second").Add(new Project());
        // The surplus context is checked after one frame.
        _game.Step();
        Assert.False(second.IsAlive());
        Assert.Same(first, ProjectContext.Instance);
    }

    [Fact]
    public void Global_services_are_available_until_all_nodes_are_destroyed()
    {
        var found = new List<string?>();
        void Ask() => found.Add(ProjectContext.GetInstance<string>());
        _game.App.Scenes.Add(3, "Last", root => new Node("Last", root).Add(new Ending(Ask)));
        // This node is created before the project context, the other one belongs to a scene. Both
        // ask while the app is being disposed and must still get the global service, without a
        // second project being built.
        new Node("Oldest", _game.App.Scenes.Persistent.Root).Add(new Ending(Ask));
        Assert.NotNull(ProjectContext.Instance);
        Load(3);
        _game.App.Dispose();
        Assert.Equal(["project", "project"], found);
        Assert.Equal(1, _projects);
    }

    /// <summary>
    /// Steps one frame after asking for the scene, so that it is in place before a test looks at
    /// it.
    /// </summary>
    private void Load(int scene)
    {
        _game.App.Scenes.Load(scene);
        _game.Step();
    }

    private sealed class Project : ProjectContext
    {
        public int Bindings { get; private set; }

        public string? SeenWhileBinding { get; private set; }

        protected override void InitContainer()
        {
            Bindings++;
            Bind("project");
            SeenWhileBinding = GetInstance<string>();
        }

        public void BindLate() => Install(() => Bind("second"));
    }

    private sealed class Twice : SceneContext
    {
        protected override void InitContainer()
        {
            Bind(new Version());
            // The second binding of the same type throws, which makes the scene fail.
            Bind(new Version());
        }
    }

    private sealed class Level : SceneContext
    {
        protected override void InitContainer()
        {
            Bind("level");
            Bind(new Version());
        }
    }
}
