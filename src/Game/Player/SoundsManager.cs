namespace Twinsight.Game;

/// <summary>Plays the game's sound effects. Sounds that can occur in quick succession are queued.</summary>
public sealed class SoundsManager
{
    private static readonly PerApp<SoundsManager> Last = new();

    private readonly Queue<SoundType> _queue = [];
    private SoundType? _playing;

    public SoundsManager() => Last.Value = this;

    public static void PlaySound(SoundType type) => Last.Value?.Play(type);

    /// <summary>Plays the sound for a difference that was found. The pitch rises with each one.</summary>
    /// <param name="countFindedObjects">The number of differences found so far, including this one.</param>
    public static void PlayFindObject(int countFindedObjects) => PlaybackController.PlaySound($"{SoundType.FindRight}{countFindedObjects}");

    /// <summary>Clears the queue of sounds.</summary>
    public static void ClearQueue() => Last.Value?.Clear();

    /// <summary>Stops all sounds and clears the queue; music continues.</summary>
    public static void StopAll()
    {
        ClearQueue();
        PlaybackController.StopAllSounds();
    }

    private void Play(SoundType type)
    {
        if (type is SoundType.TimeAlert or SoundType.FindMiss) PlayQueueingSoundType(type);
        else if (type == SoundType.FindRight || !Enum.IsDefined(type)) Log.Error($"There is no sound of the type {type}.");
        else PlaybackController.PlaySound(type);
    }

    private void PlayQueueingSoundType(SoundType type)
    {
        if (PlaybackController.GetPlayingSounds(type) > 1) return;
        // Sounds that were stopped or are missing never report their end, so ask the engine whether the last sound is still playing.
        if (_playing is { } playing && PlaybackController.GetPlayingSounds(playing) > 0)
        {
            _queue.Enqueue(type);
            return;
        }
        _queue.Clear();
        PlayNow(type);
    }

    private void PlayNow(SoundType type)
    {
        _playing = type;
        PlaybackController.PlaySound(type, onPlaySoundFinished: PlayNext);
    }

    private void PlayNext()
    {
        _playing = null;
        if (_queue.TryDequeue(out var next)) PlayNow(next);
    }

    private void Clear()
    {
        _queue.Clear();
        _playing = null;
    }
}

/// <summary>The game's sound effects. Their names are the ids in the sound engine.</summary>
public enum SoundType
{
    FindMiss = 0,
    TimeAlert = 1,
    WinScreen = 2,
    LoseScreen = 3,
    GetTip = 4,
    Click = 5,
    /// <summary>Has a number appended to its name; play it with <see cref="SoundsManager.PlayFindObject"/>.</summary>
    FindRight = 6,
    TokenFlight = 7,
    TokenCounter = 8,
    PutPiece = 9,
    WinPictavo = 10,
    ArtKeyFly = 11,
}

/// <summary>The game's playlists. Their names are the ids in the sound engine.</summary>
public enum EMusicType { MenuMusic = 0, GameMusic = 1 }
