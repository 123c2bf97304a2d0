using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>The pictures in a menu besides the next one: those with a crown, which coins open, and those that were won.</summary>
internal static class Shelf
{
    /// <summary>Whether the ladder has no next level any more.</summary>
    public static bool IsLadderOver => ProjectContext.GetInstance<DefaultProgressManager>() is { IsDefaultAvailable: false };

    /// <summary>Whether the player has coins enough for one with a crown.</summary>
    public static bool CanPay =>
        ProjectContext.Require<MerchantInventory>().Count(ProductsHelper.Coins) >= ProjectContext.Require<GameplaySettingsProvider>().PremiumLevelPrice;

    private static List<Level> AllCrowns => ProjectContext.GetInstance<PremiumProgressManager>()?.Levels?.levels ?? [];

    /// <summary>
    /// What the player has of each level that is known by now, be it nothing: whether a crowned one is paid for or won, and the medal. None of it
    /// ever becomes less.
    /// </summary>
    public static IEnumerable<(string What, int Worth)> Possessions()
    {
        if (ProjectContext.GetInstance<PremiumProgressManager>() is not { } crowns) yield break;
        var levels = ProjectContext.Require<LevelsContent>();
        // Which may be had by now, each menu finds out anew.
        foreach (var level in AllCrowns) yield return ($"The state of '{level.Id}'", crowns.IsCompleted(level) ? 2 : crowns.IsPurchased(level) ? 1 : 0);
        foreach (var level in AllCrowns.Concat(levels.TwsLevels?.levels ?? []))
            yield return ($"The medal of '{level.Id}'", (int)ComboHelper.GetLevelToken(level));
    }

    /// <summary>The crowned levels that are the player's.</summary>
    public static List<Level> FindPaid() => ProjectContext.GetInstance<PremiumProgressManager>() is { } crowns ? AllCrowns.FindAll(crowns.IsPurchased) : [];

    /// <summary>Those with a crown that are still to be won, and may be had by now.</summary>
    public static List<Level> FindCrowns() => ProjectContext.GetInstance<PremiumProgressManager>() is { } crowns
        ? AllCrowns.FindAll(level => crowns.IsUnlocked(level) && !crowns.IsCompleted(level))
        : [];

    public static List<Level> FindWon()
    {
        if (ProjectContext.GetInstance<DefaultProgressManager>() is not { } ladder) return [];
        var (crowns, levels) = (ProjectContext.Require<PremiumProgressManager>(), ProjectContext.Require<LevelsContent>().TwsLevels?.levels ?? []);
        return [.. AllCrowns.Where(crowns.IsCompleted), .. levels.Where(level => ladder.IsComplete(level.Id, level.Index))];
    }

    /// <summary>Leafs to one of these pictures and presses it. Says so; null when the menu has none of them.</summary>
    public static string? Take(List<Level> wanted, Headless game, Random random, Hand hand)
    {
        var (library, row) = (game.App.Find<MainMenuLibrary>(), game.App.Find<PaintpairScrollController>());
        if (wanted.Count == 0 || library == null && row == null) return null;
        var level = random.Any(wanted);
        Way? way = null;
        // Just after a win the menu may lead on to the next level meanwhile.
        for (int tries = 0; tries < 2 && way == null; tries++)
        {
            library?.ReturnTo(level);
            row?.JumpTo(level, glides: true);
            game.StepSeconds(1);
            way = Ways.Find().Find(way => level.Equals(way.Node.GetAbove<ScrollItemLevelPreview>()?.Level));
        }
        return way == null ? null : $"has leafed to '{level.Id}' and {hand.Press(way)}";
    }
}
