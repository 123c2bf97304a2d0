using Twinsight.Game;

namespace Twinsight.Bench.Soak.Month;

/// <summary>Simulates what happens around a player: time zones, wrong clocks, lost networks, server outages and new content.</summary>
/// <remarks>For half of the players the servers are part of the game and use its clock; for the others they know the correct time.</remarks>
internal sealed class PlayerSurroundings
{
    private const double PackOfGoals = 0.25, MendedEvents = 0.05, NewLevels = 0.05, LostPicture = 0.04;

    private static readonly string[] Zones = ["Europe/Berlin", "America/Los_Angeles", "Asia/Tokyo", "Pacific/Kiritimati", "Pacific/Pago_Pago", "Asia/Kathmandu",
        "Australia/Lord_Howe"];

    private readonly PlayerKind _kind;
    private readonly Random _random;
    private readonly PlayerClock _clock;
    private readonly GameCheck _gameCheck;
    private int _offlineDays, _wrongDays, _awayDays;

    public PlayerSurroundings(PlayerKind kind, Random random, GameStage stage, PlayerClock clock, GameCheck check)
    {
        (_kind, _random, _clock, _gameCheck) = (kind, random, clock, check);
        // A month has hundreds of levels, so each one has only a few differences.
        Servers = new TestServers(stage, clock, random, differences: 4, random.Next(2) == 0 ? random.Next(6, 40) : TestServers.Ladder)
        {
            Other = random.Next(4) == 0 ? new RandomEvents(random, isForAll: true) : null,
        };
        SetTimeZone(Zones[0]);
    }

    public TestServers Servers { get; }

    public bool IsOffline => _offlineDays > 0;

    /// <summary>Starts a new day, on which problems that last for some days may begin or end.</summary>
    public void BeginDay(DateTime day)
    {
        _offlineDays--;
        if (_random.Happens(_kind.Offline)) _offlineDays = _random.Next(1, 6);
        if (--_wrongDays == 0) _clock.Error = TimeSpan.Zero;
        if (_random.Happens(_kind.WrongClock))
            (_wrongDays, _clock.Error) = (_random.Next(1, 5), TimeSpan.FromHours(Math.Pow(_random.NextDouble(), 3) * 10_000 * (_random.Next(2) * 2 - 1)));
        if (_random.Happens(_kind.Travels)) SetTimeZone(_random.Any(Zones));
        if (--_awayDays == 0) Servers.ResumeAnswering();
        // The servers answer a few more requests, so that the game may learn of new content and then fail to load it.
        if (_random.Happens(_kind.Outages))
        {
            _awayDays = _random.Next(1, 6);
            foreach (string service in TestServers.Services)
                if (_random.Next(2) == 0) Servers.StopAnswering(service, _random.Next(5));
        }
        if (_random.Happens(PackOfGoals)) Servers.GoalPacks++;
        if (_random.Happens(MendedEvents)) Servers.RenewEvents(day);
        if (_random.Happens(NewLevels)) Servers.AddLevels(_random.Next(1, 20));
        if (_random.Happens(LostPicture)) _gameCheck.Expect($"picture '{Servers.DamagePicture()}'");
    }

    /// <summary>Ends all problems.</summary>
    public void EndProblems()
    {
        (_offlineDays, _wrongDays, _clock.Error) = (0, 0, TimeSpan.Zero);
        Servers.ResumeAnswering();
        Servers.RestorePictures();
    }

    private static void SetTimeZone(string zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        TimeZoneInfo.ClearCachedData();
    }
}
