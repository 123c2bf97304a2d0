namespace Twinsight.Game;

/// <summary>The errands that animals run for the player: what a phone would give for a video.</summary>
public static class Errands
{
    private const string TurnKey = "errand_turn";

    /// <summary>They take turns in this order, so a player sees all of them before one returns.</summary>
    public static IReadOnlyList<Func<Errand>> All { get; } =
    [
        static () => new MoleErrand(), static () => new CatErrand(), static () => new WhaleErrand(), static () => new FoxErrand(),
        static () => new KoalaErrand(), static () => new PenguinErrand(), static () => new HedgehogErrand(), static () => new TurtleErrand(),
    ];

    /// <summary>Lets the next animal bring what an offer gives.</summary>
    /// <param name="page">As large as the screen.</param>
    /// <param name="placement">The offer's.</param>
    /// <param name="brought">Called once, at the end.</param>
    public static void Run(Node page, string placement, Action brought)
    {
        var preferences = App.Current.Preferences;
        int turn = preferences.GetInt(TurnKey) % All.Count;
        preferences.SetInt(TurnKey, turn + 1);
        var item = ProjectContext.Require<RewardedManagerSettings>().RewardedItems.FirstOrDefault(item => item.Placement == placement);
        ErrandCard.Put(page, All[turn](), item?.Brought ?? "gift-color", brought);
    }
}
