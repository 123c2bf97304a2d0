using Twinsight.Workshop.Levels;

namespace Twinsight.Desktop;

/// <summary>All levels that came with the program. They are shipped as drawings, and built beside the game when somebody wants to see them.</summary>
/// <remarks>What was built is kept among the program's files; only a level that has changed is built again.</remarks>
internal sealed class LevelShelf : Component
{
    private const int PreviewWidth = 400;

    private static readonly PerApp<LevelShelf> Known = new();

    private readonly LevelBuilder _builder = new(Path.Combine(App.Current.Files.Folder, "levels"));
    private readonly Dictionary<LevelSource, Texture?> _previews = [];

    // Shared with the work, which locks the list.
    private readonly List<LevelSource> _wanted = [];
    private readonly HashSet<LevelSource> _begun = [];
    private readonly CancellationToken _stop = App.Current.Workers.Stop;
    private Task _work = Task.CompletedTask;
    private bool _isBusy;

    private LevelShelf() { }

    /// <summary>Raised on the main thread when a level has been built, or could not be.</summary>
    public event Action<LevelSource>? Arrived;

    /// <summary>The running app's levels; null while nobody needed any.</summary>
    public static LevelShelf? Running => Known.Value;

    public IReadOnlyList<LevelSource> Levels { get; } = LevelSource.All(Path.Combine(AppContext.BaseDirectory, "levels"));

    /// <summary>Whether there are wanted levels that are still being built.</summary>
    public bool IsBusy
    {
        get { lock (_wanted) return _isBusy; }
    }

    public static LevelShelf Open()
    {
        if (Known.Value is { } known) return known;
        var node = new Node(nameof(LevelShelf));
        node.KeepForever();
        return Known.Value = node.Add(new LevelShelf());
    }

    /// <summary>Whether the level has arrived.</summary>
    /// <param name="preview">Null when it could not be built.</param>
    public bool Has(LevelSource level, out Texture? preview) => _previews.TryGetValue(level, out preview);

    /// <summary>Builds these levels next, in this order, in place of those that were wanted before.</summary>
    public void Want(IEnumerable<LevelSource> levels)
    {
        lock (_wanted)
        {
            _wanted.Clear();
            _wanted.AddRange(levels.Where(l => !_begun.Contains(l)));
            if (_isBusy || _wanted.Count == 0) return;
            _isBusy = true;
            _work = Task.Run(Build);
        }
    }

    /// <summary>Reads the pictures of a level that has arrived; whoever gets them disposes them.</summary>
    public void Read(LevelSource level, Action<LevelPictures> done)
    {
        var app = App.Current;
        app.Workers.Run(() =>
        {
            var pictures = LevelPictures.Read(_builder.Build(level, _stop));
            app.MainThread.Post(() => done(pictures));
        });
    }

    // A file that is being written would outlive the app; painting ends at once.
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
                Log.Error($"The level '{level.Name}' can't be built; it is not shown.", e);
            }
            App.Running?.MainThread.Post(() =>
            {
                _previews[level] = preview;
                Arrived?.Invoke(level);
            });
        }
    }

    private LevelSource? Next()
    {
        lock (_wanted)
        {
            _isBusy = _wanted.Count > 0;
            if (!_isBusy) return null;
            var next = _wanted[0];
            _wanted.RemoveAt(0);
            _begun.Add(next);
            return next;
        }
    }
}
