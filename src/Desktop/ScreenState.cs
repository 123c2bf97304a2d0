using System.Text.Json.Serialization;

namespace Twinsight.Desktop;

/// <summary>What the player sees and can press at a moment, for scripted players. Positions are in pixels from the window's upper left corner.</summary>
/// <param name="Window">The top window, such as "MainScreenLibrary"; while an alert is open, the window below it. Empty between two scenes.</param>
/// <param name="IsBusy">Whether background tasks or web requests are running.</param>
/// <param name="Language">The language, such as "de"; empty before the texts are loaded.</param>
/// <param name="Controls">The controls that can be clicked now, in the order of the tree.</param>
/// <param name="Things">All visible texts and the names of all pictures, in the order of the tree, including those under a popup.</param>
/// <param name="Hints">The hints that can be used on this screen; the picture-pieces game has its own.</param>
/// <param name="Level">The current level; null for none.</param>
/// <param name="Pieces">The current picture of the picture-pieces game; null for none.</param>
public sealed record ScreenState(
    string Window, bool IsBusy, string Language, bool IsDark, int Coins, int Hints, IReadOnlyList<SeenControl> Controls, IReadOnlyList<string> Things,
    SeenLevel? Level, SeenPieces? Pieces);

/// <param name="Path">The path of the control's node, such as "Settings/…/moon".</param>
/// <param name="Words">All texts on the control, one per line.</param>
/// <param name="Icons">The names of the pictures on the control; for icons, the icon's name.</param>
/// <param name="IsMain">Whether this is the main control of the screen.</param>
/// <param name="IsOn">Whether a switch is on.</param>
public sealed record SeenControl(string Path, string Words, IReadOnlyList<string> Icons, bool IsMain, bool IsOn, int X, int Y)
{
    /// <summary>The name of the control's node. For a control with only an icon, this is the icon's name.</summary>
    [JsonIgnore]
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
}

/// <param name="Lives">The number of hearts; 0 for a level with a time limit.</param>
/// <param name="Pictures">The two pictures, which are equal except for the differences.</param>
public sealed record SeenLevel(
    string Id, string Mode, int Found, int Wanted, int Lives, int Points, IReadOnlyList<SeenPicture> Pictures, IReadOnlyList<SeenDifference> Differences);

public sealed record SeenPicture(int X, int Y, int Width, int Height);

/// <param name="X">The position from the left edge of the pictures (0) to the right one (1).</param>
/// <param name="Y">The position from the upper edge of the pictures (0) to the lower one (1).</param>
public sealed record SeenDifference(string Name, bool IsFound, float X, float Y);

/// <param name="Placed">The number of pieces in place, out of <paramref name="All"/>, as the counter shows it.</param>
/// <param name="Pieces">The pieces that aren't in place yet.</param>
public sealed record SeenPieces(int Placed, int All, IReadOnlyList<SeenPiece> Pieces);

/// <param name="IsWanted">Whether the outline of the piece is visible. The other pieces can't be placed yet.</param>
/// <param name="X">The position of the piece. In a long deck it may be outside the window.</param>
/// <param name="OutlineX">The position in the picture where the piece belongs.</param>
public sealed record SeenPiece(string Id, bool IsWanted, int X, int Y, int OutlineX, int OutlineY);
