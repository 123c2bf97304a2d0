using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Checks that the player gets the coins and hints that were won, paid for or brought by an errand, also after a restart.</summary>
internal sealed class RewardCheck
{
    // The seconds that a hint may take to appear, while the popup that offered it closes.
    private const double MaxSeconds = 4;

    // The saved number of won coins that the player has not collected yet.
    private const string Ready = "winscreen_progress_coins";

    private Hint? _hint;
    private App? _subscribedApp;
    private int _coins;
    private double _missingSince = double.NaN;

    /// <summary>Whether a reward is being offered or delivered.</summary>
    public static bool IsUnderWay => App.Current.Find<ErrandCard>() != null || App.Current.Find<RewardedPopupVc>() != null
        || QuorUi.TopControllerScreenId is "CoinsRewarded" or "lose_tokens_popup" or "CollectCoinsFromBox";

    private static GameController? Level => QuorUi.TopControllerScreenId == "GameScreen"
        && ProjectContext.GetInstance<GameController>() is { ImageStatuses.Count: > 0 } level ? level : null;

    /// <summary>No longer expects the current hint.</summary>
    public void ForgetHint() => _hint = null;

    /// <exception cref="FaultException">A reward is missing.</exception>
    public void Check(MerchantInventory inventory)
    {
        if (_subscribedApp != App.Current) SubscribeToChanges(inventory);
        if (ClickTargets.IsMenuOnTop && App.Current.Preferences.GetInt(Ready) is var coins and > 0)
            throw new FaultException($"The player is back in the menu, and has not received {coins} won coins.");
        CheckHint();
    }

    /// <summary>Checks that a hint stays until the player finds a difference or leaves the level.</summary>
    private void CheckHint()
    {
        double now = App.Current.Clock.RealNow;
        if (_hint?.Level != ProjectContext.GetInstance<GameController>()) ForgetHint();
        if (Level is not { } level || IsUnderWay)
        {
            _missingSince = double.NaN;
            return;
        }
        if (level.HasActiveHint) _hint = RememberHint(level);
        else if (_hint == null) return;
        else if (_hint.Found != RememberHint(level).Found) ForgetHint();
        else if (double.IsNaN(_missingSince)) _missingSince = now;
        else if (now - _missingSince > MaxSeconds) throw new FaultException($"The player has got a hint in the level '{level.Actual?.Id}', but it is not shown.");
        if (level.HasActiveHint || _hint == null) _missingSince = double.NaN;
    }

    private static Hint RememberHint(GameController level) => new(level, level.ImageStatuses.Count(static status => status.Value));

    private void SubscribeToChanges(MerchantInventory inventory)
    {
        (_subscribedApp, _coins) = (App.Current, inventory.Count(ProductsHelper.Coins));
        inventory.Changed += _ =>
        {
            int coins = inventory.Count(ProductsHelper.Coins);
            if (coins < _coins && Level is { } level) _hint = RememberHint(level);
            _coins = coins;
        };
    }

    private sealed record Hint(GameController Level, int Found);
}
