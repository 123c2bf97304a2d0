namespace Twinsight.Framework.Sound;

/// <summary>Plays the game's sounds and music by their ids. An id that nobody knows is silent.</summary>
/// <remarks>
/// Whoever needs silence adds a reason and removes the same one later: sound or music stays silent while there is any.
/// An id may also be given as a value whose text it is, such as the member of an enumeration.
/// </remarks>
public static class PlaybackController
{
    private static readonly PerApp<State> Known = new();

    /// <summary>Raised when sound effects fall silent (true) or can be heard again.</summary>
    public static event Action<bool>? OnSoundMuteChanged
    {
        add => Current.SoundMute.Changed += value;
        remove => Current.SoundMute.Changed -= value;
    }

    /// <summary>The same for music.</summary>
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

    /// <summary>Plays a sound after so many real seconds.</summary>
    /// <param name="repeatTime">0: again and again until it is stopped. Anything else: once.</param>
    /// <param name="onPlaySoundFinished">Called when it has played to its end, not when it was stopped.</param>
    public static void PlaySound(string id, float firstPlayDelaySeconds = 0, uint repeatTime = 1, Action? onPlaySoundFinished = null)
    {
        var state = Current;
        if (state.Sounds.TryGetValue(id, out var sound)) state.SoundPlayer.Play(sound, firstPlayDelaySeconds, repeatTime, onPlaySoundFinished);
    }

    public static void PlaySound(object id, float firstPlayDelaySeconds = 0, uint repeatTime = 1, Action? onPlaySoundFinished = null) =>
        PlaySound(TextOf(id), firstPlayDelaySeconds, repeatTime, onPlaySoundFinished);

    public static void StopLastSound(string id) => Current.Mixer.StopLast(id);

    public static void StopAllSounds(string id) => Current.Mixer.StopAll(id);

    /// <summary>Stops all sound effects; music goes on.</summary>
    public static void StopAllSounds() => Current.Mixer.StopAll(AudioCategory.Sound);

    public static int GetPlayingSounds(string id) => Current.Mixer.CountPlaying(id);

    public static int GetPlayingSounds(object id) => GetPlayingSounds(TextOf(id));

    /// <summary>The seconds that a sound takes; 0 when nobody knows it.</summary>
    public static double LengthOf(string id) =>
        Current.Sounds.TryGetValue(id, out var sound) ? sound.AudioClipModels.Max(static variant => variant.AudioClip?.Length ?? 0) : 0;

    /// <summary>Switches the music to a playlist, which begins anew if it is the current one.</summary>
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
            Mixer = LastingNode.With<BaseMixerController>("MixerController");
            SoundPlayer = new BaseSoundController(Mixer);
            MusicPlayer = new BaseMusicController(Mixer);
            SoundMute.Changed += SoundPlayer.Mute;
            MusicMute.Changed += MusicPlayer.Mute;
        }

        /// <summary>Puts the entries together anew: a source of higher priority replaces those of lower ones.</summary>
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

/// <summary>Why something is silent; it is until the last reason has gone.</summary>
internal sealed class MuteReasons
{
    private readonly HashSet<string> _reasons = [];

    /// <summary>Raised with the first reason (true) and without any (false).</summary>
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
