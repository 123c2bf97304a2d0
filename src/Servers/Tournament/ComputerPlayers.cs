namespace Twinsight.Servers.Tournament;

/// <summary>The computer players of the tournament. Each has its own habits and uses the slot machine about as often as a person wins levels.</summary>
/// <remarks>All results are computed from the number of the week, so nothing has to be saved.</remarks>
internal static class ComputerPlayers
{
    /// <summary>The number of computer players in a week.</summary>
    public const int Count = 100;

    /// <summary>The possible scores, and in how many of 2744 pulls each comes up. The odds are those of the player's slot machine.</summary>
    public static readonly (int Score, int Pulls)[] Odds =
        [(10, 480), (20, 297), (30, 297), (50, 144), (100, 103), (200, 27), (250, 39), (300, 27), (500, 8), (1000, 1), (2500, 1)];

    private const int AllPulls = 14 * 14 * 14;
    private const int Hour = 60 * 60, Day = 24 * Hour;

    // The most pulls of a computer player in a week. Few of them come near it.
    private const int MaxPulls = 40;

    [TextKeys]
    private const string WordsKey = "slots_player_{0}";

    // The names of the players. Words with underscores are sent as text keys, so that each player sees them in their own language.
    private static readonly string[] Names =
    [
        "Marigold", "captain_waffle", "Juniper", "otto_the_second", "sir_hops_a_lot", "Paula", "snail_mail", "Balthazar", "aunt_gherkin", "Pip",
        "lady_marmalade", "Theo", "Bela", "grandpa_disco", "Clementine", "Moritz", "professor_puddle", "Nora", "two_left_socks", "Wren", "baron_von_crumb",
        "Hazel", "umbrella_joe", "Pablo", "the_quiet_tuba", "Olive", "mister_mittens", "Samira", "half_a_scone", "Berta", "doctor_noodle", "Poppy",
        "sunday_driver", "Figaro", "cousin_turnip", "Willow", "extra_cheese", "Bianca", "admiral_toast", "Mina", "rolling_pin", "Basil", "madame_macaron",
        "Teddy", "lost_kite", "Fatima", "uncle_bubbles", "Gustav", "seven_spoons", "Lars", "count_cardigan", "Daisy", "nap_champion", "Jasper",
        "lord_lemonade", "Carlo", "warm_teapot", "Ivy", "big_little_fish", "Mabel", "general_custard", "Rosemary", "slow_rocket", "Finn", "queen_of_crumbs",
        "Anton", "sleepy_mondays", "Coco", "pocket_moon", "Edda", "sir_naps", "Thea", "jam_session", "Luna", "mister_pumpkin", "Selma", "paper_whale", "Hugo",
        "dame_rhubarb", "Pia", "left_shoe", "Violet", "kettle_drum", "Arlo", "duke_of_dumplings", "Clara", "rainy_parade", "Nell", "old_bicycle", "Manolo",
        "major_muffin", "Iris", "polka_dot", "Bruno", "empress_popcorn", "Sami", "lucky_pancake", "Greta", "wandering_sock", "Pepe", "detective_duck",
        "Henrike", "almost_ready", "Milo", "sheriff_shortbread", "Robin", "soup_of_the_day", "Ada", "tall_giraffe", "Cosima", "colonel_pretzel", "Linus",
        "early_owl", "Tilda", "prince_of_plums", "Malik", "cloud_nine", "Bo", "hidden_spoon", "Dora",
    ];

    /// <summary>Limits a reported score to one that the slot machine can give.</summary>
    public static int LimitScore(int score) => Odds.Select(static odds => odds.Score).Where(possible => possible <= score).DefaultIfEmpty(0).Max();

    /// <summary>Returns all computer players at a time of the week, with their score and the time of their last points.</summary>
    public static IEnumerable<(string Name, int Score, long Last)> At(TournamentWeek week, long time)
    {
        var order = new Random(week.Number);
        string[] names = [.. Names];
        order.Shuffle(names);
        for (int i = 0; i < Count; i++)
        {
            var (score, last) = (0, 0L);
            foreach (var (when, won) in Pulls(week, order.Next()))
            {
                if (when > time || won == 0) continue;
                (score, last) = (score + won, Math.Max(last, when));
            }
            yield return (names[i].Contains('_') ? string.Format(null, WordsKey, names[i]) : names[i], score, last);
        }
    }

    private static IEnumerable<(long Time, int Score)> Pulls(TournamentWeek week, int seed)
    {
        var random = new Random(seed);
        // Most play only now and then, a few play a lot. They live in all time zones, and each has a favourite time of day.
        int left = 2 + (int)(MaxPulls * Math.Pow(random.NextDouble(), 2.2));
        int favourite = random.Next(Day);
        while (left > 0)
        {
            long time = week.Start + random.Next(7) * Day + (favourite + random.Next(-2 * Hour, 2 * Hour) + Day) % Day;
            for (int levels = random.Next(1, 7); levels > 0 && left > 0; levels--, left--)
            {
                // A level takes a few minutes.
                time += random.Next(100, 300);
                int won = Pull(random);
                if (time < week.End) yield return (time, won);
            }
        }
    }

    private static int Pull(Random random)
    {
        int place = random.Next(AllPulls);
        foreach (var (score, pulls) in Odds)
            if ((place -= pulls) < 0) return score;
        return 0;
    }
}
