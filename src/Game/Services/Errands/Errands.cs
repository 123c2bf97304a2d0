namespace Twinsight.Game;

/// <summary>Runs the errands: animated scenes in which an animal brings a reward, shown instead of a video ad.</summary>
public static class Errands
{
    private const string TurnKey = "errand_turn";

    /// <summary>All errands, in the order in which they alternate.</summary>
    public static IReadOnlyList<Func<Errand>> All { get; } =
    [
        static () => new MoleErrand(), static () => new CatErrand(), static () => new WhaleErrand(), static () => new FoxErrand(),
        static () => new KoalaErrand(), static () => new PenguinErrand(), static () => new HedgehogErrand(), static () => new TurtleErrand(),
    ];

    /// <summary>Shows the next errand with the reward of an offer.</summary>
    /// <param name="page">A node that covers the screen.</param>
    /// <param name="placement">The placement of the offer.</param>
    /// <param name="brought">Called once, at the end of the errand.</param>
    public static void Run(Node page, string placement, Action brought)
    {
        var preferences = App.Current.Preferences;
        int turn = preferences.GetInt(TurnKey) % All.Count;
        preferences.SetInt(TurnKey, turn + 1);
        var item = ProjectContext.Require<RewardedManagerSettings>().RewardedItems.FirstOrDefault(item => item.Placement == placement);
        ErrandCard.Put(page, All[turn](), item?.CarriedIcon ?? "gift-color", brought);
    }
}
