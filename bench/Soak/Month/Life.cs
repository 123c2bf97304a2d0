using Twinsight.Game;

namespace Twinsight.Bench.Soak.Month;

/// <summary>What happens around a player, whatever he does: where he lives, what his computer's clock says, his network, and how the servers are.</summary>
/// <remarks>Half of the players have the servers inside the program, which go by its clock; for the others the servers know what time it is.</remarks>
internal sealed class Life
{
    private const double PackOfGoals = 0.25, MendedEvents = 0.05, NewLevels = 0.05, LostPicture = 0.04;

    private static readonly string[] Zones = ["Europe/Berlin", "America/Los_Angeles", "Asia/Tokyo", "Pacific/Kiritimati", "Pacific/Pago_Pago", "Asia/Kathmandu",
        "Australia/Lord_Howe"];

    private readonly Kind _kind;
    private readonly Random _random;
    private readonly GameStage _stage;
    private readonly Watch _watch;
    private TimeSpan _rightShift;
    private int _offlineDays, _wrongDays, _awayDays;

    public Life(Kind kind, Random random, GameStage stage, Watch watch)
    {
        (_kind, _random, _stage, _watch) = (kind, random, stage, watch);
        // A month has hundreds of levels: few differences are enough.
        Servers = new OwnServers(stage, differences: 4, random.Next(2) == 0 ? random.Next(6, 40) : OwnServers.Ladder)
        {
            Other = random.Next(4) == 0 ? new OtherEvents(random, isForAll: true) : null,
        };
        KnowsTime = random.Next(2) == 0;
        if (KnowsTime) Servers.PlayerAhead = () => Ahead;
        LiveIn(Zones[0]);
    }

    public OwnServers Servers { get; }

    /// <summary>Whether the servers know what time it is, whatever the player's clock says.</summary>
    public bool KnowsTime { get; }

    public bool IsOffline => _offlineDays > 0;

    /// <summary>How wrong the computer's clock will be when the player comes.</summary>
    public TimeSpan ClockError { get; private set; }

    /// <summary>The time that it really is, while the game runs.</summary>
    public DateTime RightNow => _stage.Game.App.Clock.UtcNow - Ahead;

    /// <summary>How far the clock of the running game is ahead, perhaps by the player's own hand.</summary>
    public TimeSpan Ahead => _stage.Game.Shift - _rightShift;

    /// <summary>A new day, on which something may begin or end that lasts for some.</summary>
    public void BeginDay(DateTime day)
    {
        _offlineDays--;
        if (Happens(_kind.Offline)) _offlineDays = _random.Next(1, 6);
        if (--_wrongDays == 0) ClockError = TimeSpan.Zero;
        if (Happens(_kind.WrongClock))
            (_wrongDays, ClockError) = (_random.Next(1, 5), TimeSpan.FromHours(Math.Pow(_random.NextDouble(), 3) * 10_000 * (_random.Next(2) * 2 - 1)));
        if (Happens(_kind.Travels)) LiveIn(Zones[_random.Next(Zones.Length)]);
        if (--_awayDays == 0) Servers.ComeBack();
        // Some answers more, so that he hears of something new and can't have it.
        if (Happens(_kind.Outages))
        {
            _awayDays = _random.Next(1, 6);
            foreach (string service in OwnServers.Services)
                if (_random.Next(2) == 0) Servers.GoAway(service, _random.Next(5));
        }
        if (Happens(PackOfGoals)) Servers.GoalPacks++;
        if (Happens(MendedEvents)) Servers.RenewEvents(day);
        if (Happens(NewLevels)) Servers.AddLevels(_random.Next(1, 20));
        if (Happens(LostPicture)) _watch.Expect($"picture '{Servers.LosePicture(_random)}'");
    }

    /// <summary>All is well again.</summary>
    public void CalmDown()
    {
        (_offlineDays, _wrongDays, ClockError) = (0, 0, TimeSpan.Zero);
        Servers.ComeBack();
        Servers.MendPictures();
    }

    /// <summary>Starts the game at a time.</summary>
    public void Start(DateTime time)
    {
        _rightShift = time - Headless.Start;
        _stage.OpenAt(time + ClockError);
    }

    /// <summary>Lets the player come back at a time to the game that he has left open.</summary>
    public void GoOn(DateTime time)
    {
        SetClock();
        _stage.Game.StayAway(Math.Max(1, (time - RightNow).TotalSeconds));
    }

    /// <summary>The player notices that his clock is wrong.</summary>
    public string SetClockRight()
    {
        ClockError = TimeSpan.Zero;
        SetClock();
        return "sets the clock right";
    }

    private void SetClock() => _stage.Game.Shift = _rightShift + ClockError;

    private bool Happens(double chance) => _random.NextDouble() < chance;

    private static void LiveIn(string zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        TimeZoneInfo.ClearCachedData();
    }
}
