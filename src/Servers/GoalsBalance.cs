namespace Twinsight.Servers;

/// <summary>What today's goals are, and how much each kind of player has to do for them. One day's three are an evening's play.</summary>
internal static class GoalsBalance
{
    private const string Any = "tg_any_lvls", Ladder = "tg_regular_lvls", Daily = "tg_dc_lvls", Event = "tg_liveops_lvls", NoHints = "tg_lvls_nohints";
    private const int LongestMonth = 31;

    // By the levels that they win on a usual day. A day of the daily challenge has three levels.
    // Even the last ones are asked for no more than half an hour's play: one long Sunday must not make work of the evening after it.
    private static readonly Player[] Players =
    [
        new(0, Any: 3, Ladder: 2, Daily: 1, Event: 1, NoHints: 2) { IsDefault = true },
        new(4, Any: 5, Ladder: 4, Daily: 2, Event: 2, NoHints: 3),
        new(8, Any: 8, Ladder: 6, Daily: 3, Event: 3, NoHints: 5),
        new(15, Any: 10, Ladder: 8, Daily: 3, Event: 4, NoHints: 7),
        new(25, Any: 12, Ladder: 10, Daily: 3, Event: 5, NoHints: 8),
    ];

    // They follow one another through the month. What stands in for a goal that can't be reached is none of the day's others.
    private static readonly Goal[][] Days =
    [
        [new(Any), new(Daily, Ladder), new(NoHints)],
        [new(Ladder), new(Event, Any), new(NoHints)],
        [new(Any), new(Ladder), new(Daily, NoHints)],
        [new(Ladder), new(Daily, Any), new(NoHints)],
        [new(Any), new(Event, Ladder), new(Daily, NoHints)],
        [new(Ladder), new(Event, Any), new(Daily, NoHints)],
        [new(Any), new(Event, Ladder), new(NoHints)],
    ];

    /// <summary>The balance as the game reads it.</summary>
    public static (string Name, string Text)[] Documents
    {
        get
        {
            var json = new RuntimeJsonProvider();
            return
            [
                ("Balance", json.ToJson(new { Segments = Players.Select(static player => new { player.Tasks, player.IsDefault, player.MinActivity }) })),
                ("Sequence", json.ToJson(new
                {
                    Tasks = Enumerable.Range(0, LongestMonth).SelectMany(static day => Days[day % Days.Length])
                        .Select(static goal => new { goal.Id, HasAlt = goal.Others.Length > 0, Alt = goal.Others, IsAlt = false }),
                })),
                // All day long, from the second win of the second stage on: with the first stage's last one the first chest opens.
                ("Settings", json.ToJson(new { Content = new { tdg_min_levels = "6", tdg_min_days = "0", tdg_allotted_time = "24", tdg_start_time = "0" } })),
            ];
        }
    }

    private sealed record Goal(string Id, params string[] Others);

    private sealed record Player(int MinActivity, int Any, int Ladder, int Daily, int Event, int NoHints)
    {
        public bool IsDefault { get; init; }

        public Dictionary<string, int> Tasks => new()
        {
            [GoalsBalance.Any] = Any, [GoalsBalance.Ladder] = Ladder, [GoalsBalance.Daily] = Daily, [GoalsBalance.Event] = Event,
            [GoalsBalance.NoHints] = NoHints,
        };
    }
}
