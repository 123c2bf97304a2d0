namespace Twinsight.Bench.Soak;

/// <summary>What the clock of a player's computer shows, right or wrong, and what time it really is.</summary>
internal sealed class PlayerClock(GameStage stage)
{
    private TimeSpan _rightShift;

    /// <summary>How far it will be ahead when the player comes.</summary>
    public TimeSpan Error { get; set; }

    /// <summary>How far it is ahead while the game runs, perhaps by the player's own hand.</summary>
    public TimeSpan Ahead => stage.Game.Shift - _rightShift;

    /// <summary>The time that it really is, while the game runs.</summary>
    public DateTime RightNow => stage.Game.App.Clock.UtcNow - Ahead;

    /// <summary>Starts the game at a time.</summary>
    public void Start(DateTime time)
    {
        _rightShift = time - Headless.Start;
        stage.OpenAt(time + Error);
    }

    /// <summary>Lets the player come back at a time to the game that he has left open.</summary>
    public void GoOn(DateTime time)
    {
        stage.Game.Shift = _rightShift + Error;
        stage.Game.StayAway(Math.Max(1, (time - RightNow).TotalSeconds));
    }

    /// <summary>The player notices that it is wrong.</summary>
    public string SetRight()
    {
        (Error, stage.Game.Shift) = (TimeSpan.Zero, _rightShift);
        return "sets the clock right";
    }
}
