namespace Twinsight.LiveOps;

/// <summary>Lets the game play the sounds of the events' screens.</summary>
public sealed class LiveOpsSoundManager(LiveOpsSoundSettings settings, ILiveOpsAppStateSender game)
{
    /// <param name="isOn">Off: the sound stops.</param>
    public void RequestSound(AudioPlacement placement, bool isOn = true)
    {
        if (settings.Data.Find(sound => sound.Placement == placement) is { } sound) game.RequestPlaySound(sound.AudioType, sound.Clip, isOn);
    }
}

/// <summary>Which sound belongs to what.</summary>
public sealed class LiveOpsSoundSettings
{
    public List<AudioData> Data { get; init; } =
    [
        new(AudioPlacement.ButtonClick, AudioType.Ui, "Click"),
        new(AudioPlacement.WinSound, AudioType.Gfx, "WinSound"),
        new(AudioPlacement.TrophySound, AudioType.Gfx, "TrophySound"),
    ];
}

/// <param name="Clip">The sound's id in the game.</param>
public sealed record AudioData(AudioPlacement Placement, AudioType AudioType, string Clip);

/// <summary>What is heard on the events' screens.</summary>
public enum AudioPlacement { None = 0, ButtonClick = 1, WinSound = 2, TrophySound = 3 }

/// <summary>How a sound goes with the music.</summary>
public enum AudioType
{
    None = 0,
    Ui = 1,
    /// <summary>The music waits until it is over.</summary>
    Gfx = 2,
}
