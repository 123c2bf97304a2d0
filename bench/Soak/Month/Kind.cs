namespace Twinsight.Bench.Soak.Month;

/// <summary>How somebody lives with the game for a month.</summary>
/// <param name="Visits">How often he plays on a usual day; less than 1 for who comes every few days.</param>
/// <param name="Levels">How many levels he plays of each thing that he came for.</param>
/// <param name="Skill">How often a tap on the pictures finds something.</param>
/// <param name="Pause">Seconds between two things that he does.</param>
internal sealed record Kind(string Name, double Visits, int Levels, double Skill = 0.95, double Pause = 0.3)
{
    /// <inheritdoc cref="GameStage.Menu"/>
    public string Menu { get; private init; } = "library";

    /// <summary>How often he does something without any reason.</summary>
    public double Whims { get; init; } = 0.01;

    /// <summary>How likely a visit ends by the computer going off, at whatever moment.</summary>
    public double Crashes { get; init; } = 0.05;

    /// <summary>How likely a day begins some days without a network.</summary>
    public double Offline { get; init; }

    /// <summary>How likely a day begins in another time zone.</summary>
    public double Travels { get; init; }

    /// <summary>How likely a day begins some days with a wrong clock.</summary>
    public double WrongClock { get; init; }

    /// <summary>How likely a day begins some days on which some of the servers are away.</summary>
    public double Outages { get; init; } = 0.03;

    /// <summary>How likely he leaves the game open, and goes on with it on his next visit.</summary>
    public double LeavesOpen { get; init; } = 0.1;

    /// <summary>How likely a day begins one or two weeks without the game.</summary>
    public double Holidays { get; init; } = 0.01;

    /// <summary>Whether each start is in another language.</summary>
    public bool IsPolyglot { get; init; }

    /// <summary>Whether he also plays the days that he missed.</summary>
    public bool CollectsDays { get; init; }

    /// <summary>Whether makers have brought the house's own ads back for him.</summary>
    public bool HasAds { get; init; }

    /// <summary>Whether he has no mouse.</summary>
    public bool IsByKeys { get; init; }

    // Whoever looks at something in the evening may stay until it ends at midnight.
    public Habits Habits => new(Skill, Pause, Restlessness: 1) { Patience = 8 * 3600 };

    private static readonly Kind[] All =
    [
        new("keen", 2, 4, Skill: 0.98),
        new("daily", 1, 3),
        new("rare", 0.3, 5),
        new("clumsy", 1, 3, Skill: 0.55),
        new("impatient", 1.5, 3, Pause: 0.1) { Whims = 0.05 },
        new("offline", 1, 3) { Offline = 0.15 },
        new("traveller", 1, 3) { Travels = 0.3 },
        new("wrong clock", 1, 3) { WrongClock = 0.15 },
        new("without servers", 1, 3) { Outages = 0.3 },
        new("leaves it open", 1, 3) { LeavesOpen = 0.9, Holidays = 0.1 },
        new("polyglot", 1, 3) { IsPolyglot = true },
        new("closes at any moment", 2, 3) { Crashes = 1 },
        new("with ads", 1, 4) { HasAds = true },
        new("collector", 1.5, 9, Skill: 0.99) { CollectsDays = true, Whims = 0 },
        new("by keys", 1.5, 3) { IsByKeys = true },
        new("all at once", 1.5, 3, Skill: 0.85)
        {
            Whims = 0.05, Crashes = 0.3, Offline = 0.1, Travels = 0.1, WrongClock = 0.1, Outages = 0.1, LeavesOpen = 0.4, Holidays = 0.05, IsPolyglot = true,
            HasAds = true,
        },
    ];

    private static readonly string[] Menus = ["library", "art", "classic", "library"];

    /// <summary>They take turns, and in each round the menus, so that any row of seeds has all of them.</summary>
    public static Kind Of(int seed) => All[seed % All.Length] with { Menu = Menus[(seed % All.Length + seed / All.Length) % Menus.Length] };
}
