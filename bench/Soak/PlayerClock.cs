namespace Twinsight.Bench.Soak;

/// <summary>The clock of a simulated player's computer, which may be wrong, and the correct time.</summary>
internal sealed class PlayerClock(GameStage stage)
{
    private TimeSpan _rightShift;

    /// <summary>How far the clock will be ahead on the next visit.</summary>
    public TimeSpan Error { get; set; }

    /// <summary>How far the clock is ahead now, also if the player has changed it.</summary>
    public TimeSpan Ahead => stage.Game.TimeShift - _rightShift;

    /// <summary>The correct time, while the game runs.</summary>
    public DateTime RightNow => stage.Game.App.Clock.UtcNow - Ahead;

    /// <summary>Starts the game at a time.</summary>
    public void Start(DateTime time)
    {
        _rightShift = time - Headless.Start;
        stage.OpenAt(time + Error);
    }

    /// <summary>Returns at a given time to a game that was left open.</summary>
    public void Resume(DateTime time)
    {
        stage.Game.TimeShift = _rightShift + Error;
        stage.Game.StayInBackground(Math.Max(1, (time - RightNow).TotalSeconds));
    }

    /// <summary>Corrects the clock, like a player who notices that it is wrong.</summary>
    public string CorrectClock()
    {
        (Error, stage.Game.TimeShift) = (TimeSpan.Zero, _rightShift);
        return "sets the clock right";
    }
}
