namespace Twinsight.Framework.Sound;

/// <summary>Plays the game's sounds and music by id. Unknown ids are ignored.</summary>
/// <remarks>
/// To mute sounds or music, add a mute reason, and remove the same reason later. They
/// stay muted as long as there is any reason. Ids can also be given as enum values.
/// </remarks>
public static class PlaybackController
{
    private static readonly PerApp<State> Known = new();

    /// <summary>Raised when sound effects are muted (true) or unmuted (false).</summary>
    public static event Action<bool>? OnSoundMuteChanged
    {
        add => Current.SoundMute.Changed += value;
        remove => Current.SoundMute.Changed -= value;
    }

    /// <summary>Raised when music is muted (true) or unmuted (false).</summary>
    public static event Action<bool>? OnMusicMuteChanged
    {
        add => Current.MusicMute.Changed += value;
        remove => Current.MusicMute.Changed -= value;
    }

    private static State Current => Known.Value ??= new State();

    public static bool SoundMute => Current.SoundMute.IsMuted;

    public static bool MusicMute => Current.MusicMute.IsMuted;

    public static void AddSettings(ISoundEngineSettings settings)
    {
        var state = Current;
        if (state.Settings.Contains(settings)) return;
        state.Settings.Add(settings);
        state.Rebuild();
    }

    public static void RemoveSettings(ISoundEngineSettings settings)
    {
        if (Current.Settings.Remove(settings)) Current.Rebuild();
    }

    /// <summary>Plays a sound after a delay in real seconds.</summary>
    /// <param name="repeatTime">0 to repeat the sound until it is stopped; any other number to play it once.</param>
    /// <param name="onPlaySoundFinished">Called when the sound has played to the end, but not when it was stopped.</param>
    public static void PlaySound(string id, float firstPlayDelaySeconds = 0, uint repeatTime = 1, Action? onPlaySoundFinished = null)
    {
        var state = Current;
        if (state.Sounds.TryGetValue(id, out var sound)) state.SoundPlayer.Play(sound, firstPlayDelaySeconds, repeatTime, onPlaySoundFinished);
    }

    public static void PlaySound(object id, float firstPlayDelaySeconds = 0, uint repeatTime = 1, Action? onPlaySoundFinished = null) =>
        PlaySound(TextOf(id), firstPlayDelaySeconds, repeatTime, onPlaySoundFinished);

    public static void StopLastSound(string id) => Current.Mixer.StopLast(id);

    public static void StopAllSounds(string id) => Current.Mixer.StopAll(id);

    /// <summary>Stops all sound effects, but not the music.</summary>
    public static void StopAllSounds() => Current.Mixer.StopAll(AudioCategory.Sound);

    public static int GetPlayingSounds(string id) => Current.Mixer.CountPlaying(id);

    public static int GetPlayingSounds(object id) => GetPlayingSounds(TextOf(id));

    /// <summary>Returns the length of a sound in seconds; 0 if the id is unknown.</summary>
    public static double LengthOf(string id) =>
        Current.Sounds.TryGetValue(id, out var sound) ? sound.AudioClipModels.Max(static variant => variant.AudioClip?.Length ?? 0) : 0;

    /// <summary>Switches to a playlist and starts it from the beginning, even if it is already playing.</summary>
    public static void PlayPlaylist(string id)
    {
        var state = Current;
        if (state.Playlists.TryGetValue(id, out var playlist)) state.MusicPlayer.Play(playlist);
    }

    public static void StopCurrentMusicPlaylist() => Current.MusicPlayer.Stop();

    public static void AddSoundMuteReason(string reason) => Current.SoundMute.Add(reason);

    public static void RemoveSoundMuteReason(string reason) => Current.SoundMute.Remove(reason);

    public static void AddMusicMuteReason(string reason) => Current.MusicMute.Add(reason);

    public static void RemoveMusicMuteReason(string reason) => Current.MusicMute.Remove(reason);

    private static string TextOf(object id) => id.ToString() ?? "";

    private sealed class State
    {
        public readonly MuteReasons SoundMute = new(), MusicMute = new();
        public readonly List<ISoundEngineSettings> Settings = [];
        public readonly Dictionary<string, SoundModel> Sounds = [];
        public readonly Dictionary<string, MusicPlaylist> Playlists = [];
        public readonly BaseMixerController Mixer;
        public readonly BaseSoundController SoundPlayer;
        public readonly BaseMusicController MusicPlayer;

        public State()
        {
            Mixer = PersistentNode.CreateWith<BaseMixerController>("MixerController");
            SoundPlayer = new BaseSoundController(Mixer);
            MusicPlayer = new BaseMusicController(Mixer);
            SoundMute.Changed += SoundPlayer.Mute;
            MusicMute.Changed += MusicPlayer.Mute;
        }

        /// <summary>Combines all settings. If an id occurs more than once, the settings with the highest priority are used.</summary>
        public void Rebuild()
        {
            Sounds.Clear();
            Playlists.Clear();
            foreach (var settings in Settings.OrderBy(s => s.Priority))
            {
                foreach (var sound in settings.SoundsModels) Sounds[sound.Id] = sound;
                foreach (var playlist in settings.Playlists) Playlists[playlist.Id] = playlist;
            }
        }
    }
}

/// <summary>The reasons for muting sounds or music. They are muted as long as there is at least one reason.</summary>
internal sealed class MuteReasons
{
    private readonly HashSet<string> _reasons = [];

    /// <summary>Raised when the first reason was added (true) or the last one removed (false).</summary>
    public event Action<bool>? Changed;

    public bool IsMuted => _reasons.Count > 0;

    public void Add(string reason)
    {
        if (_reasons.Add(reason) && _reasons.Count == 1) Changed?.Invoke(true);
    }

    public void Remove(string reason)
    {
        if (_reasons.Remove(reason) && _reasons.Count == 0) Changed?.Invoke(false);
    }
}
