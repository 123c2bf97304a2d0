using System.Text.Json.Serialization;

namespace Twinsight.Desktop;

/// <summary>What a player sees at a moment and could press. Places are pixels from the window's upper left corner.</summary>
/// <param name="Window">The window on top, such as "MainScreenLibrary", for an alert the one below it; empty between two scenes.</param>
/// <param name="IsBusy">Whether anything is being painted, made or fetched beside the game.</param>
/// <param name="Language">Such as "de"; empty before there are any texts.</param>
/// <param name="Controls">Those that a click would reach now, in the order in which the tree has them.</param>
/// <param name="Things">All that is written, and the names of all pictures, in the order of the tree; also what lies under a popup.</param>
/// <param name="Hints">Those that the player has where he is: the picture pieces have their own.</param>
/// <param name="Level">Null when none is to be played now.</param>
/// <param name="Pieces">Null when no picture is being put together.</param>
public sealed record Sight(
    string Window, bool IsBusy, string Language, bool IsDark, int Coins, int Hints, IReadOnlyList<SeenControl> Controls, IReadOnlyList<string> Things,
    SeenLevel? Level, SeenPieces? Pieces);

/// <param name="Path">Where its node hangs: "Settings/…/moon".</param>
/// <param name="Words">All that is written on it, each text in a line of its own.</param>
/// <param name="Icons">What the pictures on it are called; icons have their own names.</param>
/// <param name="IsMain">Whether it is what to do next.</param>
/// <param name="IsOn">Whether a switch is on.</param>
public sealed record SeenControl(string Path, string Words, IReadOnlyList<string> Icons, bool IsMain, bool IsOn, int X, int Y)
{
    /// <summary>What its maker called it; the icon's name where it shows nothing else.</summary>
    [JsonIgnore]
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
}

/// <param name="Lives">0 when the level is played against the clock.</param>
/// <param name="Pictures">Two, which are the same but for the differences.</param>
public sealed record SeenLevel(
    string Id, string Mode, int Found, int Wanted, int Lives, int Points, IReadOnlyList<SeenPicture> Pictures, IReadOnlyList<SeenDifference> Differences);

public sealed record SeenPicture(int X, int Y, int Width, int Height);

/// <param name="X">From the pictures' left edge, 1 being their right one.</param>
/// <param name="Y">From their upper edge.</param>
public sealed record SeenDifference(string Name, bool IsFound, float X, float Y);

/// <param name="Placed">What the counter says: so many of <paramref name="All"/>.</param>
/// <param name="Pieces">Those that are not placed yet.</param>
public sealed record SeenPieces(int Placed, int All, IReadOnlyList<SeenPiece> Pieces);

/// <param name="IsWanted">Whether its outline is to be seen; the others have to wait.</param>
/// <param name="X">In a long deck it may lie outside of the window.</param>
/// <param name="OutlineX">Where its place in the picture is.</param>
public sealed record SeenPiece(string Id, bool IsWanted, int X, int Y, int OutlineX, int OutlineY);
