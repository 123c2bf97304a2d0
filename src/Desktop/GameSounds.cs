using Twinsight.Workshop.Sound;
using Clip = Twinsight.Engine.Clip;

namespace Twinsight.Desktop;

/// <summary>The game's sounds and music. They are shipped as scores, and the first start renders them to sound files.</summary>
/// <remarks>
/// Rendering runs in the background: first the effects, then the music in the order in which it is needed. A sound that isn't ready yet is
/// silent.
/// </remarks>
internal sealed class GameSounds : Component
{
    // The number of threads for rendering. The game needs the other cores.
    private const int Workers = 2;

    // The number of attempts to make a sound when another program, such as a virus scanner, blocks its file. Music gets fewer, because each
    // attempt takes seconds.
    private const int EffectTries = 10, MusicTries = 2;

    // The number of times that a sound can play at once. More would only be louder.
    private const int MaxSimultaneous = 4;

    private const string LevelPlaylist = "GameMusic";

    private static readonly PerApp<GameSounds> Existing = new();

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
            SoundsModels = [.. Clips.Where(s => !s.IsMusic).Select(s => new SoundModel(s.Name, _models[s]) { MaxCountSameTime = MaxSimultaneous })],
            Playlists = [.. Clips.Where(s => s.IsMusic).GroupBy(s => s.Playlist).Select(p => new MusicPlaylist(p.Key ?? "", [.. p.Select(s => _models[s])]))],
        };
    }

    /// <summary>Raised on the main thread when a sound is ready to play.</summary>
    public event Action<ClipScore>? SoundLoaded;

    public IReadOnlyList<ClipScore> Clips => _studio.Clips;

    public SoundEngineSettingsScriptable Settings { get; }

    /// <summary>Whether sounds are still being rendered.</summary>
    public bool IsBusy => _worker is { IsAlive: true };

    /// <summary>The sounds of the running app; null before the first call of <see cref="Start"/>.</summary>
    public static GameSounds? Running => Existing.Value;

    /// <summary>Returns the sounds of the running app. The first call starts to render them.</summary>
    public static GameSounds Start()
    {
        if (Existing.Value is { } known) return known;
        var node = new Node(nameof(GameSounds));
        node.KeepBetweenScenes();
        var sounds = Existing.Value = node.Add(new GameSounds(Path.Combine(App.Current.Files.Folder, "sounds")));
        sounds._worker = App.Current.Workers.RunOnOwnThread("Sounds", sounds.RenderAll);
        return sounds;
    }

    public AudioClipModel ModelOf(ClipScore score) => _models[score];

    public string FileOf(ClipScore score) => _studio.PathOf(score);

    /// <summary>
    /// Moves the first piece of the level playlist to its end. Each level starts the playlist again and ends before the second piece, so the
    /// player would always hear the same one. The menu keeps its order and starts with the theme.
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

    // Wait for the thread, which would otherwise write files after the app has ended. It cancels the current piece.
    protected override void OnDestroy() => _worker?.Join();

    private void RenderAll()
    {
        try
        {
            _studio.DeleteObsoleteFiles();
            foreach (var score in _studio.Clips)
            {
                if (_stop.IsCancellationRequested) return;
                if (RenderWithRetries(score) is not { } clip) continue;
                App.Running?.MainThread.Post(() =>
                {
                    _models[score].AudioClip = clip;
                    SoundLoaded?.Invoke(score);
                });
            }
            if (_hasRendered) ProcessMemory.ReleaseUnused();
        }
        catch (IOException e) when (Files.IsDiskFull(e))
        {
            Log.Error("The disk is too full for all sounds; the missing ones are silent until the next start.", e);
        }
    }

    /// <summary>Renders a sound, with several attempts. Returns null when all fail; the sound then stays silent.</summary>
    private Clip? RenderWithRetries(ClipScore score)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                return RenderAndOpen(score);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException && !Files.IsDiskFull(e))
            {
                if (tries == (score.IsMusic ? MusicTries : EffectTries))
                {
                    Log.Error($"The sound '{score.Name}' can't be rendered; it is silent until the next start.", e);
                    return null;
                }
                App.Running?.Workers.Wait(0.1);
            }
        }
    }

    private Clip RenderAndOpen(ClipScore score)
    {
        _hasRendered |= _studio.Render(score, _stop);
        try
        {
            return Open(score);
        }
        catch (Exception e) when (e is InvalidDataException or UnauthorizedAccessException)
        {
            // The file is incomplete because the computer was turned off, or another user owns it.
            File.Delete(_studio.PathOf(score));
            _studio.Render(score, _stop);
            return Open(score);
        }
    }

    private Clip Open(ClipScore score) =>
        score.IsMusic ? Clip.OpenFile(_studio.PathOf(score)) : Clip.Decode(File.ReadAllBytes(_studio.PathOf(score)));
}
