namespace Twinsight.Servers.Tournament;

/// <summary>The house's own players: made-up people, each with habits of their own, who pull the machine as often as people win levels.</summary>
/// <remarks>What they do follows from the week's number alone, so nobody has to remember it.</remarks>
internal static class HousePlayers
{
    /// <summary>How many take part in a week.</summary>
    public const int Count = 100;

    /// <summary>What a pull brings, and how many of 2744 pulls: those of the machine that the player has.</summary>
    public static readonly (int Score, int Pulls)[] Odds =
        [(10, 480), (20, 297), (30, 297), (50, 144), (100, 103), (200, 27), (250, 39), (300, 27), (500, 8), (1000, 1), (2500, 1)];

    private const int AllPulls = 14 * 14 * 14;
    private const int Hour = 60 * 60, Day = 24 * Hour;

    // Nobody wins more levels than that in a week, and few come near it.
    private const int MostPulls = 40;

    private static readonly string[] Names =
    [
        "Marigold", "Captain Waffle", "Juniper", "Otto the Second", "Sir Hops-a-Lot", "Plum", "Snail Mail", "Biscuit", "Aunt Gherkin", "Pip",
        "Lady Marmalade", "Tuesday", "Button", "Grandpa Disco", "Clementine", "Moss", "Professor Puddle", "Nutmeg", "Two Left Socks", "Wren",
        "Baron von Crumb", "Hazel", "Umbrella Joe", "Pickle", "The Quiet Tuba", "Olive", "Mister Mittens", "Saffron", "Half a Scone", "Birdie",
        "Doctor Noodle", "Poppy", "Sunday Driver", "Figaro", "Cousin Turnip", "Willow", "Extra Cheese", "Bramble", "Admiral Toast", "Mina",
        "Rolling Pin", "Basil", "Madame Macaron", "Teddy", "Lost Kite", "Fern", "Uncle Bubbles", "Ginger", "Seven Spoons", "Lark",
        "Count Cardigan", "Daisy", "Nap Champion", "Jasper", "Lord Lemonade", "Cricket", "Warm Teapot", "Ivy", "Big Little Fish", "Mabel",
        "General Custard", "Rosemary", "Slow Rocket", "Finn", "Queen of Crumbs", "Acorn", "Sleepy Mondays", "Coco", "Pocket Moon", "Edda",
        "Sir Naps", "Thistle", "Jam Session", "Luna", "Mister Pumpkin", "Sorrel", "Paper Whale", "Hugo", "Dame Rhubarb", "Pebble",
        "Left Shoe", "Violet", "Kettle Drum", "Arlo", "Duke of Dumplings", "Clover", "Rainy Parade", "Nell", "Old Bicycle", "Mango",
        "Major Muffin", "Iris", "Polka Dot", "Bruno", "Empress Popcorn", "Sage", "Lucky Pancake", "Greta", "Wandering Sock", "Peanut",
        "Detective Duck", "Heather", "Almost Ready", "Milo", "Sheriff Shortbread", "Robin", "Soup of the Day", "Ada", "Tall Giraffe", "Cinnamon",
        "Colonel Pretzel", "Linden", "Early Owl", "Tilda", "Prince of Plums", "Maple", "Cloud Nine", "Bo", "Hidden Spoon", "Dot",
    ];

    /// <summary>What a pull counts that is said to have brought so much: no more than the machine gives.</summary>
    public static int Allow(int score) => Odds.Select(static odds => odds.Score).Where(possible => possible <= score).DefaultIfEmpty(0).Max();

    /// <summary>Where everybody stands at a time of the week: their points, and when they won the last of them.</summary>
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
            yield return (names[i], score, last);
        }
    }

    private static IEnumerable<(long Time, int Score)> Pulls(TournamentWeek week, int seed)
    {
        var random = new Random(seed);
        // Many look in now and then, some are keen. They live all around the world, and each has a favourite time of day.
        int left = 2 + (int)(MostPulls * Math.Pow(random.NextDouble(), 2.2));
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
