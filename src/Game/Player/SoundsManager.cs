namespace Twinsight.Game;

/// <summary>Plays the game's sound effects; those that may pile up wait for their turn.</summary>
public sealed class SoundsManager
{
    private static readonly PerApp<SoundsManager> Last = new();

    public SoundsManager() => Last.Value = this;

    public static void PlaySound(SoundType type) => throw new NotImplementedException();

    /// <summary>Each find of a level sounds higher than the one before.</summary>
    /// <param name="countFindedObjects">How many are found, with this one.</param>
    public static void PlayFindObject(int countFindedObjects) => throw new NotImplementedException();

    /// <summary>Forgets the sounds that wait.</summary>
    public static void ClearQueue() => throw new NotImplementedException();

    /// <summary>Ends all sounds that play; music goes on.</summary>
    public static void StopAll() => throw new NotImplementedException();
}

/// <summary>The game's sound effects. Their names are their ids in the sound engine.</summary>
public enum SoundType
{
    FindMiss = 0,
    TimeAlert = 1,
    WinScreen = 2,
    LoseScreen = 3,
    GetTip = 4,
    Click = 5,
    /// <summary>Played with a number: see <see cref="SoundsManager.PlayFindObject"/>.</summary>
    FindRight = 6,
    TokenFlight = 7,
    TokenCounter = 8,
    PutPiece = 9,
    WinPictavo = 10,
    ArtKeyFly = 11,
}

/// <summary>The game's playlists. Their names are their ids in the sound engine.</summary>
public enum EMusicType { MenuMusic = 0, GameMusic = 1 }
