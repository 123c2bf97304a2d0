namespace Twinsight.Framework.Tests.Core;

public sealed class ContainerTests : IDisposable
{
    private readonly Headless _game = new();
    private int _projects;

    public ContainerTests()
    {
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
    public void The_scene_s_service_comes_before_the_program_s_as_long_as_the_scene_lives()
    {
        Assert.Equal("project", ProjectContext.GetInstance<string>());
        Assert.Equal("ProjectContext", ProjectContext.Instance.Node.Name);
        int found = 0;
        ProjectContext.Instance.SceneContextInitialized += () => found++;

        Load(1);
        Assert.Equal("level", ProjectContext.GetInstance<string>());
        Assert.NotNull(ProjectContext.GetInstance<Version>());
        Assert.True(found > 0);
        _game.App.Scenes.Load(2, beside: true);
        _game.Step();
        Assert.Equal("level", ProjectContext.GetInstance<string>());

        found = 0;
        Load(2);
        Assert.Equal("project", ProjectContext.GetInstance<string>());
        Assert.Null(ProjectContext.GetInstance<Random>());
        Assert.Equal(0, found);
        Load(4);
        Assert.Equal("level", ProjectContext.GetInstance<string>());
    }

    [Fact]
    public void A_service_bound_twice_ends_the_program_with_its_reason()
    {
        var project = (Project)ProjectContext.Instance;
        Assert.Throws<ArgumentException>(project.BindLate);
        Assert.True(_game.App.IsQuitting);
        Assert.Matches("Project could not .* String", _game.App.Failure);
    }

    [Fact]
    public void So_does_a_scene_that_can_not_bind_its_own()
    {
        _game.App.Scenes.Add(5, "Twice", root => root.Add(new Twice()));
        Load(5);
        Assert.Matches("Twice could not .* Version", _game.App.Failure);
    }

    [Fact]
    public void Who_needs_a_missing_service_is_told_which_and_where_it_may_be()
    {
        Load(1);
        Assert.Equal("level", ProjectContext.Require<string>());
        var message = Assert.Throws<InvalidOperationException>(() => ProjectContext.Require<ICloneable>()).Message;
        Assert.StartsWith(
            $"{nameof(ContainerTests)}.{nameof(Who_needs_a_missing_service_is_told_which_and_where_it_may_be)} needs a service bound as ICloneable", message);
        Assert.EndsWith("bound as String, Version.", message);
    }

    [Fact]
    public void A_second_binding_of_a_type_is_an_error_and_the_first_stays()
    {
        var project = ProjectContext.Instance;
        Assert.Throws<ArgumentException>(() => project.Bind("other"));
        project.Bind<Uri?>(null);
        Assert.Null(ProjectContext.GetInstance<Uri>());
        Assert.Equal("project", ProjectContext.GetInstance<string>());
        Assert.Null(ProjectContext.GetInstance<object>());
    }

    [Fact]
    public void While_the_program_binds_its_services_only_those_bound_so_far_are_found()
    {
        Load(1);
        Assert.Equal("project", ((Project)ProjectContext.Instance).SeenWhileBinding);
        Assert.Equal(1, ((Project)ProjectContext.Instance).Bindings);
    }

    [Fact]
    public void A_second_program_container_removes_itself()
    {
        var first = ProjectContext.Instance;
        var second = new Node("Second").Add(new Project());
        _game.Step();
        Assert.False(second.IsAlive());
        Assert.Same(first, ProjectContext.Instance);
    }

    [Fact]
    public void The_program_s_services_last_until_everything_has_ended()
    {
        var found = new List<string?>();
        void Ask() => found.Add(ProjectContext.GetInstance<string>());
        _game.App.Scenes.Add(3, "Last", root => new Node("Last", root).Add(new Ending(Ask)));
        new Node("Oldest", _game.App.Scenes.Lasting.Root).Add(new Ending(Ask));
        Assert.NotNull(ProjectContext.Instance);
        Load(3);
        _game.App.Dispose();
        Assert.Equal(["project", "project"], found);
        Assert.Equal(1, _projects);
    }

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
