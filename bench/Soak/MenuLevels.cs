using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Finds levels in the menu other than the next one: premium levels, which have a crown and cost coins, and those that were already won.</summary>
internal static class MenuLevels
{
    /// <summary>Whether all levels of the ladder are won.</summary>
    public static bool IsLadderOver => ProjectContext.GetInstance<DefaultProgressManager>() is { IsDefaultAvailable: false };

    /// <summary>Whether the player has enough coins for a premium level.</summary>
    public static bool CanPay =>
        ProjectContext.Require<MerchantInventory>().Count(ProductsHelper.Coins) >= RemoteValues.PremiumLevelPrice.Value;

    private static List<Level> PremiumLevels => ProjectContext.GetInstance<PremiumProgressManager>()?.Levels?.levels ?? [];

    /// <summary>
    /// Returns the player's progress in each known level, as numbers that must never fall: the state of premium levels (2: won, 1: paid for), and the medals.
    /// </summary>
    public static IEnumerable<(string What, int Worth)> GetProgress()
    {
        if (ProjectContext.GetInstance<PremiumProgressManager>() is not { } premiumProgress) yield break;
        var levelsContent = ProjectContext.Require<LevelsContent>();
        // Whether a premium level is unlocked doesn't count, because each menu determines that anew.
        foreach (var level in PremiumLevels) yield return ($"The state of '{level.Id}'", premiumProgress.IsCompleted(level) ? 2 : premiumProgress.IsPurchased(level) ? 1 : 0);
        foreach (var level in PremiumLevels.Concat(levelsContent.TwsLevels?.levels ?? []))
            yield return ($"The medal of '{level.Id}'", (int)ComboHelper.GetLevelToken(level));
    }

    /// <summary>Returns the premium levels that the player has paid for.</summary>
    public static List<Level> FindPaid() =>
        ProjectContext.GetInstance<PremiumProgressManager>() is { } premiumProgress ? PremiumLevels.FindAll(premiumProgress.IsPurchased) : [];

    /// <summary>Returns the premium levels that are unlocked, but not won yet.</summary>
    public static List<Level> FindUnlockedPremium() => ProjectContext.GetInstance<PremiumProgressManager>() is { } premiumProgress
        ? PremiumLevels.FindAll(level => premiumProgress.IsUnlocked(level) && !premiumProgress.IsCompleted(level))
        : [];

    public static List<Level> FindWon()
    {
        if (ProjectContext.GetInstance<DefaultProgressManager>() is not { } ladder) return [];
        var (premiumProgress, levels) = (ProjectContext.Require<PremiumProgressManager>(), ProjectContext.Require<LevelsContent>().TwsLevels?.levels ?? []);
        return [.. PremiumLevels.Where(premiumProgress.IsCompleted), .. levels.Where(level => ladder.IsComplete(level.Id, level.Index))];
    }

    /// <summary>Scrolls to a random one of the wanted levels and presses it. Returns a description, or null if the menu has none of them.</summary>
    public static string? Take(List<Level> wanted, Headless game, Random random, PlayerInput input)
    {
        var (library, row) = (game.App.Find<MainMenuLibrary>(), game.App.Find<PaintpairScrollController>());
        if (wanted.Count == 0 || library == null && row == null) return null;
        var level = random.Any(wanted);
        ClickTarget? target = null;
        // Try twice, because right after a win the menu may scroll to the next level by itself.
        for (int tries = 0; tries < 2 && target == null; tries++)
        {
            library?.ReturnTo(level);
            row?.JumpTo(level, glides: true);
            game.StepSeconds(1);
            target = ClickTargets.Find().Find(target => level.Equals(target.Node.GetAbove<ScrollItemLevelPreview>()?.Level));
        }
        return target == null ? null : $"has leafed to '{level.Id}' and {input.Press(target)}";
    }
}
