using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Looks whether a player has what he has won, paid for or got from an animal, also when the program has ended meanwhile.</summary>
internal sealed class Gifts
{
    // Until then the offer leaves the screen, and the level that was begun earlier appears.
    private const double MostSeconds = 4;

    // No begun level is kept for longer.
    private const double MostDays = 30;

    // Where won coins lie until they are collected.
    private const string Ready = "winscreen_progress_coins";

    private Hint? _hint;
    private App? _heard;
    private int _coins;
    private double _missingSince = double.NaN;

    /// <summary>Whether something is offered to the player, or on its way to him.</summary>
    public static bool IsUnderWay => App.Current.Find<ErrandCard>() != null || App.Current.Find<RewardedPopupVc>() != null
        || QuorUi.TopControllerScreenId is "CoinsRewarded" or "lose_tokens_popup" or "CollectCoinsFromBox";

    // Only begun levels of the ladder are surely the same when he comes back.
    private static GameController? Level => QuorUi.TopControllerScreenId == "GameScreen"
        && ProjectContext.GetInstance<GameController>() is { Mode: GameModeType.Default, Actual: not null, ImageStatuses.Count: > 0 } level
        && ProjectContext.Require<LevelProgressProvider>().IsEnabled ? level : null;

    /// <summary>What he had may be gone.</summary>
    public void Forget() => _hint = null;

    /// <exception cref="FaultException">It is gone.</exception>
    public void Check(MerchantInventory inventory)
    {
        if (_heard != App.Current) Listen(inventory);
        if (Ways.IsMenuOnTop && App.Current.Preferences.GetInt(Ready) is var coins and > 0)
            throw new FaultException($"The player is in the menu, and {coins} coins that he has won were never given to him.");
        CheckHint();
    }

    /// <summary>A hint is there until he finds something.</summary>
    private void CheckHint()
    {
        double now = App.Current.Clock.RealNow;
        // Whoever has lost may give the level up, and his hint with it.
        if (ProjectContext.GetInstance<GameController>() != null && QuorUi.TopControllerScreenId is "BluredBack" or "CoinsRewarded" or "lose_tokens_popup") Forget();
        if (Level is not { } level || IsUnderWay)
        {
            _missingSince = double.NaN;
            return;
        }
        if (level.HasActiveHint) _hint = Note(level);
        else if (_hint is not { } hint || hint.Level != level.Actual?.Id) return;
        else if (hint.Found != Note(level).Found || !IsHidden(level, hint.Name) || (App.Current.Clock.UtcNow - hint.Since).TotalDays > MostDays) Forget();
        else if (double.IsNaN(_missingSince)) _missingSince = now;
        else if (now - _missingSince > MostSeconds) throw new FaultException($"The player has got a hint in the level '{hint.Level}', and it is not there.");
        if (level.HasActiveHint || _hint == null) _missingSince = double.NaN;
    }

    private static Hint Note(GameController level) => new(level.Actual?.Id ?? "", level.ImageStatuses.Count(static status => status.Value),
        ProjectContext.Require<LevelProgressProvider>().Service.Hint, App.Current.Clock.UtcNow);

    // By other rules other differences may be asked for. Where none was shown yet, any will do.
    private static bool IsHidden(GameController level, string? name) =>
        name == null || level.SceneImages.Any(image => image.Node.Name == name && image.Node.ActiveInTree);

    private void Listen(MerchantInventory inventory)
    {
        (_heard, _coins) = (App.Current, inventory.Count(ProductsHelper.Coins));
        inventory.Changed += _ =>
        {
            int coins = inventory.Count(ProductsHelper.Coins);
            if (coins < _coins && Level is { } level) _hint = Note(level);
            _coins = coins;
        };
    }

    private sealed record Hint(string Level, int Found, string? Name, DateTime Since);
}
