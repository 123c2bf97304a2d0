namespace Twinsight.LiveOps;

/// <summary>Plays the sounds of the events' screens through the game.</summary>
public sealed class LiveOpsSoundManager(LiveOpsSoundSettings settings, ILiveOpsAppStateSender game)
{
    /// <param name="isOn">Whether to play the sound; false stops it.</param>
    public void RequestSound(AudioPlacement placement, bool isOn = true)
    {
        if (settings.Data.Find(sound => sound.Placement == placement) is { } sound) game.RequestPlaySound(sound.AudioType, sound.Clip, isOn);
    }
}

/// <summary>Maps the sounds of the events' screens to sounds of the game.</summary>
public sealed class LiveOpsSoundSettings
{
    public List<AudioData> Data { get; init; } =
    [
        new(AudioPlacement.ButtonClick, AudioType.Ui, "Click"),
        new(AudioPlacement.WinSound, AudioType.Gfx, "WinSound"),
        new(AudioPlacement.TrophySound, AudioType.Gfx, "TrophySound"),
    ];
}

/// <param name="Clip">The id of the sound in the game.</param>
public sealed record AudioData(AudioPlacement Placement, AudioType AudioType, string Clip);

/// <summary>The sounds of the events' screens.</summary>
public enum AudioPlacement { None = 0, ButtonClick = 1, WinSound = 2, TrophySound = 3 }

/// <summary>How a sound is mixed with the music.</summary>
public enum AudioType
{
    None = 0,
    Ui = 1,
    /// <summary>The music pauses while the sound plays.</summary>
    Gfx = 2,
}
