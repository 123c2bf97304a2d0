namespace Twinsight.Game;

/// <summary>The game's scenes, by the numbers under which the engine knows them.</summary>
public enum Scenes
{
    /// <summary>Asks for consent.</summary>
    Gdpr,
    Splash,
    Menu,
    /// <summary>A level with its two pictures.</summary>
    Game,
    /// <summary>The game of picture pieces.</summary>
    GamePictavo,
}
