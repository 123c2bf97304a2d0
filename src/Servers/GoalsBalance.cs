namespace Twinsight.Servers;

/// <summary>The daily goals, and how many levels they require for each kind of player. A day has three goals.</summary>
internal static class GoalsBalance
{
    private const string Any = "tg_any_lvls", Ladder = "tg_regular_lvls", Daily = "tg_dc_lvls", Event = "tg_liveops_lvls", NoHints = "tg_lvls_nohints";
    private const int LongestMonth = 31;

    // The goals depend on the number of levels that a player wins on a normal day. A day of the daily challenge has three levels. Even the
    // highest goals take no more than half an hour, so that one long day doesn't make the next goals too hard.
    private static readonly PlayerType[] Players =
    [
        new(0, Any: 3, Ladder: 2, Daily: 1, Event: 1, NoHints: 2) { IsDefault = true },
        new(4, Any: 5, Ladder: 4, Daily: 2, Event: 2, NoHints: 3),
        new(8, Any: 8, Ladder: 6, Daily: 3, Event: 3, NoHints: 5),
        new(15, Any: 10, Ladder: 8, Daily: 3, Event: 4, NoHints: 7),
        new(25, Any: 12, Ladder: 10, Daily: 3, Event: 5, NoHints: 8),
    ];

    // The goals for each day, repeated through the month. The alternative for an unavailable goal is never one of the day's other goals.
    // New levels run out at the end of the ladder, and event levels when the player has won the event.
    private static readonly Goal[][] Days =
    [
        [new(Any), new(Daily, Ladder), new(NoHints)],
        [new(Ladder, Daily), new(Event, Any), new(NoHints)],
        [new(Any), new(Ladder, NoHints), new(Daily, NoHints)],
        [new(Ladder, Any), new(Daily, Any), new(NoHints)],
        [new(Any), new(Event, NoHints), new(Daily, Ladder)],
        [new(Ladder, NoHints), new(Event, Any), new(Daily, NoHints)],
        [new(Any), new(Event, Ladder, Daily), new(NoHints)],
    ];

    /// <summary>The balance as documents in the format that the game reads.</summary>
    public static (string Name, string Text)[] JsonDocuments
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
                // The goals run all day. They are available after 6 levels, the second win of the second stage, because the first chest
                // already opens at the end of the first stage.
                ("Settings", json.ToJson(new { Content = new { tdg_min_levels = "6", tdg_min_days = "0", tdg_allotted_time = "24", tdg_start_time = "0" } })),
            ];
        }
    }

    private sealed record Goal(string Id, params string[] Others);

    private sealed record PlayerType(int MinActivity, int Any, int Ladder, int Daily, int Event, int NoHints)
    {
        public bool IsDefault { get; init; }

        public Dictionary<string, int> Tasks => new()
        {
            [GoalsBalance.Any] = Any, [GoalsBalance.Ladder] = Ladder, [GoalsBalance.Daily] = Daily, [GoalsBalance.Event] = Event,
            [GoalsBalance.NoHints] = NoHints,
        };
    }
}
