namespace Twinsight.Game;

/// <summary>What a level tells the screen on which it is played, and what the screen reports back.</summary>
/// <param name="ClickHint">Shows a hint.</param>
/// <param name="SetActiveHint">A hint was paid for, and is about to be shown.</param>
/// <param name="ImageClick">A tap: where in the picture, and where on the screen.</param>
/// <param name="GameQuiteEvent">The player leaves the level.</param>
/// <param name="SaveProgressMode">Whether what was found is there the next time.</param>
public sealed record GameWindowSettings(
    Level Level,
    GameModeType Mode,
    int ObjToFind,
    Action ClickHint,
    Action SetActiveHint,
    Func<bool> HasActiveHint,
    Action<Vector2, Vector2> ImageClick,
    Action<float> ImageZoom,
    Action ImageZoomEnd,
    Action GameQuiteEvent,
    bool SaveProgressMode);
