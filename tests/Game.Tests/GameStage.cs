namespace Twinsight.Game.Tests;

/// <summary>The whole game without a window, with a player who agrees to everything, and its own servers in place of the network.</summary>
/// <remarks>
/// <c>using var stage = new GameStage(); stage.Start(); stage.OpenLevel(); stage.TapDifference(0);</c>
/// Time passes only in the verbs and in <see cref="Game"/>. A new stage over the old one's <see cref="Folder"/> is the next start.
/// </remarks>
public sealed class GameStage : IDisposable
{
    /// <param name="menu">The configuration that is started: library, classic or art.</param>
    /// <param name="folder">Where the player's files are; without one the player is new.</param>
    /// <param name="config">Remote parameters that differ from that configuration.</param>
    public GameStage(string menu = "library", string? folder = null, IReadOnlyDictionary<string, object>? config = null) => throw new NotImplementedException();

    /// <summary>The running program: its clock, its screen and a hand for it.</summary>
    public Headless Game => throw new NotImplementedException();

    public string Folder => throw new NotImplementedException();

    /// <summary>The id of the window on top, such as "MainScreenLibrary".</summary>
    public string Screen => throw new NotImplementedException();

    /// <summary>Every event that was noted for the analytics, as its name and its JSON.</summary>
    public IReadOnlyList<string> Events => throw new NotImplementedException();

    /// <summary>Lets the game begin, up to the menu or, for a new player, into the tutorial level.</summary>
    public void Start() => throw new NotImplementedException();

    /// <summary>A service of the scene or of the program.</summary>
    public T Get<T>() where T : class => throw new NotImplementedException();

    /// <summary>Begins a level in a mode, and waits until it can be played.</summary>
    public void OpenLevel(GameModeType mode = GameModeType.Default) => throw new NotImplementedException();

    /// <summary>Taps a difference that was not found yet; 0 is the first of them.</summary>
    public void TapDifference(int index = 0) => throw new NotImplementedException();

    /// <summary>Taps where the pictures are the same.</summary>
    public void TapNothing() => throw new NotImplementedException();

    /// <summary>Finds all that is left, and waits for the window after the win.</summary>
    public void Win() => throw new NotImplementedException();

    /// <summary>Ends the program as the player does who closes the window.</summary>
    public void Dispose() => throw new NotImplementedException();
}
