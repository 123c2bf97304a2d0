namespace Twinsight.Bench.Soak.Month;

/// <summary>How a simulated player uses the game for a month.</summary>
/// <param name="Visits">The average number of visits a day.</param>
/// <param name="Levels">The number of levels to win in each activity.</param>
/// <param name="Skill">The probability that a tap on the pictures finds a difference.</param>
/// <param name="Pause">The seconds between two actions.</param>
internal sealed record PlayerKind(string Name, double Visits, int Levels, double Skill = 0.95, double Pause = 0.3)
{
    /// <inheritdoc cref="GameStage.Menu"/>
    public string Menu { get; private init; } = "library";

    /// <summary>The probability of a random action at each step.</summary>
    public double RandomActions { get; init; } = 0.01;

    /// <summary>The probability that a visit ends at a random moment, because the computer goes off.</summary>
    public double Crashes { get; init; } = 0.05;

    /// <summary>The probability that a day starts a period of some days without a network.</summary>
    public double Offline { get; init; }

    /// <summary>The probability that the time zone changes on a day.</summary>
    public double Travels { get; init; }

    /// <summary>The probability that a day starts a period of some days with a wrong clock.</summary>
    public double WrongClock { get; init; }

    /// <summary>The probability that a day starts a period of some days in which some servers don't answer.</summary>
    public double Outages { get; init; } = 0.03;

    /// <summary>The probability that the player leaves the game open until the next visit.</summary>
    public double LeavesOpen { get; init; } = 0.1;

    /// <summary>The probability that a day starts one or two weeks without a visit.</summary>
    public double Holidays { get; init; } = 0.01;

    /// <summary>Whether the language changes with each start.</summary>
    public bool IsPolyglot { get; init; }

    /// <summary>Whether the player also plays missed days of the calendar.</summary>
    public bool CollectsDays { get; init; }

    /// <summary>Whether the ads for our own games are turned on.</summary>
    public bool HasAds { get; init; }

    /// <summary>Whether the player only uses the keyboard.</summary>
    public bool IsByKeys { get; init; }

    // In the evening, 8 hours are enough to stay until the day ends at midnight.
    public Habits Habits => new(Skill, Pause, Restlessness: 1) { Patience = 8 * 3600 };

    private static readonly PlayerKind[] All =
    [
        new("keen", 2, 4, Skill: 0.98),
        new("daily", 1, 3),
        new("rare", 0.3, 5),
        new("clumsy", 1, 3, Skill: 0.55),
        new("impatient", 1.5, 3, Pause: 0.1) { RandomActions = 0.05 },
        new("offline", 1, 3) { Offline = 0.15 },
        new("traveller", 1, 3) { Travels = 0.3 },
        new("wrong clock", 1, 3) { WrongClock = 0.15 },
        new("without servers", 1, 3) { Outages = 0.3 },
        new("leaves it open", 1, 3) { LeavesOpen = 0.9, Holidays = 0.1 },
        new("polyglot", 1, 3) { IsPolyglot = true },
        new("closes at any moment", 2, 3) { Crashes = 1 },
        new("with ads", 1, 4) { HasAds = true },
        new("collector", 1.5, 9, Skill: 0.99) { CollectsDays = true, RandomActions = 0 },
        new("by keys", 1.5, 3) { IsByKeys = true },
        new("all at once", 1.5, 3, Skill: 0.85)
        {
            RandomActions = 0.05, Crashes = 0.3, Offline = 0.1, Travels = 0.1, WrongClock = 0.1, Outages = 0.1, LeavesOpen = 0.4, Holidays = 0.05,
            IsPolyglot = true,
            HasAds = true,
        },
    ];

    private static readonly string[] Menus = ["library", "art", "classic", "library"];

    /// <summary>Returns the kind of player for a seed. Seeds in a row go through all kinds, and through all menus.</summary>
    public static PlayerKind Of(int seed) => All[seed % All.Length] with { Menu = Menus[(seed % All.Length + seed / All.Length) % Menus.Length] };
}
