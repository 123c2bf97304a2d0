using Twinsight.Workshop.Sound;
using Clip = Twinsight.Engine.Clip;

namespace Twinsight.Desktop;

/// <summary>The game's sounds and music. They are shipped as scores and played from files that the first start makes of them.</summary>
/// <remarks>
/// That happens beside the game, the effects first and then the pieces in the order in which they are heard. Until a
/// sound is there, nothing plays it.
/// </remarks>
internal sealed class GameSounds : Component
{
    // The game needs the other cores for itself.
    private const int Workers = 2;

    // So often a sound is tried that another program holds on to, as a virus scanner does with new files. A piece takes seconds each time.
    private const int EffectTries = 10, MusicTries = 2;

    // More of the same at once are only louder.
    private const int MostAtOnce = 4;

    private const string LevelPlaylist = "GameMusic";

    private static readonly PerApp<GameSounds> Known = new();

    private readonly SoundStudio _studio;
    private readonly Dictionary<ClipScore, AudioClipModel> _models = [];
    private Thread? _worker;
    private readonly CancellationToken _stop = App.Current.Workers.Stop;
    private bool _hasRendered;

    private GameSounds(string folder)
    {
        _studio = new SoundStudio(Path.Combine(AppContext.BaseDirectory, "sound"), folder, Workers, packsMusic: true);
        foreach (var score in _studio.Clips) _models[score] = new AudioClipModel();
        Settings = new SoundEngineSettingsScriptable
        {
            SoundsModels = [.. Clips.Where(s => !s.IsMusic).Select(s => new SoundModel(s.Name, _models[s]) { MaxCountSameTime = MostAtOnce })],
            Playlists = [.. Clips.Where(s => s.IsMusic).GroupBy(s => s.Playlist).Select(p => new MusicPlaylist(p.Key ?? "", [.. p.Select(s => _models[s])]))],
        };
    }

    /// <summary>Raised on the main thread when a sound can be played.</summary>
    public event Action<ClipScore>? Made;

    public IReadOnlyList<ClipScore> Clips => _studio.Clips;

    public SoundEngineSettingsScriptable Settings { get; }

    /// <summary>Whether there are sounds that are still being made.</summary>
    public bool IsBusy => _worker is { IsAlive: true };

    /// <summary>The running app's sounds; null while nobody needed any.</summary>
    public static GameSounds? Running => Known.Value;

    /// <summary>The running app's sounds, which the first call begins to make.</summary>
    public static GameSounds Start()
    {
        if (Known.Value is { } known) return known;
        var node = new Node(nameof(GameSounds));
        node.KeepForever();
        var sounds = Known.Value = node.Add(new GameSounds(Path.Combine(App.Current.Files.Folder, "sounds")));
        sounds._worker = App.Current.Workers.RunAlone("Sounds", sounds.MakeAll);
        return sounds;
    }

    public AudioClipModel ModelOf(ClipScore score) => _models[score];

    public string FileOf(ClipScore score) => _studio.PathOf(score);

    /// <summary>
    /// Every level begins its playlist anew and is over before the second piece: each scene puts another piece first.
    /// The menu always begins with the game's own tune.
    /// </summary>
    protected override void OnSceneLoaded(Scene scene)
    {
        foreach (var playlist in Settings.Playlists.Where(p => p.Id == LevelPlaylist))
        {
            var pieces = playlist.AudioClipModels;
            var first = pieces[0];
            pieces.AsSpan(1).CopyTo(pieces);
            pieces[^1] = first;
        }
    }

    // A file that is being written would outlive the app; the piece in hand is given up.
    protected override void OnDestroy() => _worker?.Join();

    private void MakeAll()
    {
        try
        {
            _studio.RemoveForgotten();
            foreach (var score in _studio.Clips)
            {
                if (_stop.IsCancellationRequested) return;
                if (Insist(score) is not { } clip) continue;
                App.Running?.MainThread.Post(() =>
                {
                    _models[score].AudioClip = clip;
                    Made?.Invoke(score);
                });
            }
            if (_hasRendered) Memory.GiveBack();
        }
        catch (IOException e) when (Files.IsDiskFull(e))
        {
            Log.Error("The disk has no room for all sounds; those that are missing stay silent until the next start.", e);
        }
    }

    /// <summary>Makes a sound, also if that fails at first; null when it has to stay silent, which the others don't.</summary>
    private Clip? Insist(ClipScore score)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                return Make(score);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException && !Files.IsDiskFull(e))
            {
                if (tries == (score.IsMusic ? MusicTries : EffectTries))
                {
                    Log.Error($"The sound '{score.Name}' can't be made; it stays silent until the next start.", e);
                    return null;
                }
                App.Running?.Workers.Wait(0.1);
            }
        }
    }

    private Clip Make(ClipScore score)
    {
        _hasRendered |= _studio.Render(score, _stop);
        try
        {
            return Open(score);
        }
        catch (Exception e) when (e is InvalidDataException or UnauthorizedAccessException)
        {
            // The computer went off before all of the file was on the disk, or another user has made it.
            File.Delete(_studio.PathOf(score));
            _studio.Render(score, _stop);
            return Open(score);
        }
    }

    private Clip Open(ClipScore score) =>
        score.IsMusic ? Clip.OfFile(_studio.PathOf(score)) : Clip.Decode(File.ReadAllBytes(_studio.PathOf(score)));
}
