using Twinsight.Workshop.Levels;

namespace Twinsight.Desktop;

/// <summary>All levels that are shipped with the program. They are shipped as drawings and built in the background when they are needed.</summary>
/// <remarks>Built levels are saved, and built again only when they have changed.</remarks>
internal sealed class ShippedLevels : Component
{
    private const int PreviewWidth = 400;

    private static readonly PerApp<ShippedLevels> Existing = new();

    private readonly LevelBuilder _builder = new(Path.Combine(App.Current.Files.Folder, "levels"));
    private readonly Dictionary<LevelSource, Texture?> _previews = [];

    // Shared with the build thread, so lock this list.
    private readonly List<LevelSource> _requested = [];
    private readonly HashSet<LevelSource> _started = [];
    private readonly CancellationToken _stop = App.Current.Workers.Stop;
    private Task _work = Task.CompletedTask;
    private bool _isBusy;

    private ShippedLevels() { }

    /// <summary>Raised on the main thread when a level was built or has failed.</summary>
    public event Action<LevelSource>? BuildFinished;

    /// <summary>The levels of the running app; null before the first call of <see cref="Open"/>.</summary>
    public static ShippedLevels? Running => Existing.Value;

    public IReadOnlyList<LevelSource> Levels { get; } = LevelSource.All(Path.Combine(AppContext.BaseDirectory, "levels"));

    /// <summary>Whether requested levels are still being built.</summary>
    public bool IsBusy
    {
        get { lock (_requested) return _isBusy; }
    }

    public static ShippedLevels Open()
    {
        if (Existing.Value is { } known) return known;
        var node = new Node(nameof(ShippedLevels));
        node.KeepBetweenScenes();
        return Existing.Value = node.Add(new ShippedLevels());
    }

    /// <summary>Whether a level was built or has failed.</summary>
    /// <param name="preview">The preview; null when the level has failed.</param>
    public bool Has(LevelSource level, out Texture? preview) => _previews.TryGetValue(level, out preview);

    /// <summary>Builds these levels next, in this order. This replaces the previous request.</summary>
    public void RequestLevels(IEnumerable<LevelSource> levels)
    {
        lock (_requested)
        {
            _requested.Clear();
            _requested.AddRange(levels.Where(l => !_started.Contains(l)));
            if (_isBusy || _requested.Count == 0) return;
            _isBusy = true;
            _work = Task.Run(Build);
        }
    }

    /// <summary>Reads the pictures of a level that was built. The receiver disposes them.</summary>
    public void Read(LevelSource level, Action<LevelPictures> done)
    {
        var app = App.Current;
        app.Workers.Run(() =>
        {
            var pictures = LevelPictures.Read(_builder.Build(level, _stop));
            app.MainThread.Post(() => done(pictures));
        });
    }

    // Wait for the build, which would otherwise write files after the app has ended. It is cancelled at once.
    protected override void OnDestroy() => _work.Wait();

    private void Build()
    {
        while (Next() is { } level)
        {
            Texture? preview = null;
            try
            {
                preview = LevelPictures.ReadPreview(_builder.Build(level, _stop), PreviewWidth);
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                Log.Error($"The level '{level.Name}' can't be created, so it is not shown.", e);
            }
            App.Running?.MainThread.Post(() =>
            {
                _previews[level] = preview;
                BuildFinished?.Invoke(level);
            });
        }
    }

    private LevelSource? Next()
    {
        lock (_requested)
        {
            _isBusy = _requested.Count > 0;
            if (!_isBusy) return null;
            var next = _requested[0];
            _requested.RemoveAt(0);
            _started.Add(next);
            return next;
        }
    }
}
