/*
 * Leads from a loss either back into the level or to a restart. Begin stops the level timer and
 * opens a backdrop, whose opening triggers the first offer: coins if the player has enough,
 * otherwise a video. Accepting runs Give, which closes the popups and adds time, and Continue,
 * which applies the second chance and restarts the timer. Declining leads to one more offer if
 * combo points are at stake, and otherwise to the restart callback.
 */
namespace Twinsight.Game;

/// <summary>What happens after a loss: the player may go on for coins or a video, or begins anew.</summary>
/// <param name="life">Ends what still waits when it is destroyed.</param>
/// <param name="restart">The player has declined everything.</param>
internal sealed class SecondChanceOffer(
    GameController gameController,
    GameModeController gameModeController,
    TwinsightRewardedManager rewardedManager,
    MerchantInventory merchantInventory,
    GameplaySettingsProvider gameplaySettingsProvider,
    TwinsightAnalytics analytics,
    UserInputHelper userInputHelper,
    WindowsManager windowsManager,
    Node life,
    Action<AdsPlacements> restart)
{
    // The last points still fly.
    private const double ComboDelay = 0.8;
    private const double TokensDelay = 0.3, CloseDelay = 0.1;
    // By then the first popup covers all.
    private const double DarkDelay = 0.6;

    // The order of the coins counter in and out of popups.
    private const int OverPopups = 20, UnderPopups = 3;

    /// <summary>
    /// Read once, so the price that is checked, shown and taken stays the same through both offers.
    /// </summary>
    private readonly int _cost = gameplaySettingsProvider.GetSecondChanceCost(gameController.IsLivesCore);

    private IGameWindow Screen => gameController.GameWindow;

    private bool HasPoints => GameModeHelper.IsComboAllowedInGameMode(gameModeController.Mode) && gameController.ComboPoints > 0;

    public void Begin()
    {
        Screen.SetPauseLevelTimer(true);
        if (ComboHelper.IsEnabled) GoOnAfter(ComboDelay, OpenBackdrop);
        else OpenBackdrop();
    }

    private void OpenBackdrop() =>
        windowsManager.Open<BlurBackController, BlurBackSettings>(new BlurBackSettings { OnOpen = Offer, ShowShadow = false, AutoClose = false }, isPopup: true);

    private void Offer()
    {
        // This delay belongs to the backdrop instead of the life node, as it concerns nothing
        // else.
        if (HasPoints && windowsManager.GetTop()?.GetView()?.Get<BlurBackView>() is { } backdrop) Tween.Call(DarkDelay, backdrop.Darken, backdrop).InRealTime();
        // Having exactly the price is enough: at a cost of 50, 50 coins open the coins popup and
        // 49 lead to the video.
        if (DevicePrefsManager.IsCoinsMode && merchantInventory.Count(ProductsHelper.Coins) >= _cost)
        {
            // Pay and Restart both put the counter back under the popups, so each way out of this
            // offer undoes the change.
            Screen.SetCoinsCounterLayerOrder(OverPopups);
            windowsManager.Open<CoinsRewardedPopupController, CoinsRewardedPopupSettings>(new CoinsRewardedPopupSettings(Pay, Decline, HasPoints), isPopup: true);
            return;
        }
        rewardedManager.GetReward(gameController.IsLivesCore ? RewardedType.live : RewardedType.time, false, null, Give, Decline, Continue);
    }

    private void Pay()
    {
        merchantInventory.Take(ProductsHelper.Coins, _cost);
        Screen.UpdateCoinsCounter();
        Screen.SetCoinsCounterLayerOrder(UnderPopups);
        Give();
        Continue();
        analytics.SendSpentGameCurrencyEvent(_cost, false);
    }

    private void Give()
    {
        PlaybackController.PlayPlaylist(nameof(EMusicType.GameMusic));
        ClosePopups();
        // Only time is added here. With lives, the extra one comes from the rules' own
        // SecondChance.
        if (!gameController.IsLivesCore) Screen.AddTime(TimerCoreController.SecondChanceValue);
        analytics.SendScreenAction("lose_screen", "second_chance", gameModeController.Actual, gameModeController.Stage, gameModeController.Mode);
    }

    private void Continue()
    {
        gameController.SecondChance();
        Screen.SetPauseLevelTimer(false);
    }

    private void Decline()
    {
        // A player without points has nothing more to lose, so the restart follows at once.
        if (HasPoints) GoOnAfter(TokensDelay, OfferForTokens);
        else Restart(AdsPlacements.game_restart);
    }

    private void OfferForTokens()
    {
        Screen.SetPauseLevelTimer(true);
        // Declining here calls Restart and not Decline, which would bring up this same offer
        // again.
        windowsManager.Open<LoseTokensPopupController, LoseTokensPopupSettings>(new LoseTokensPopupSettings
        {
            Tokens = gameController.ComboPoints,
            Price = _cost,
            Stage = gameModeController.Stage,
            Level = gameModeController.Actual,
            GameMode = gameModeController.Mode,
            CoinsAction = Pay,
            AdAction = Give,
            ContinueAction = Continue,
            RestartAction = () => Restart(AdsPlacements.lose_crowns),
        }, isPopup: true);
    }

    private void Restart(AdsPlacements placement)
    {
        Screen.SetCoinsCounterLayerOrder(UnderPopups);
        restart(placement);
    }

    /// <summary>Closes one window after the other until the game's screen is seen.</summary>
    private void ClosePopups()
    {
        // Ends the chain of delayed calls: each call closes one window and checks again 0.1
        // seconds later. Give therefore returns while lower popups may still be open.
        if (windowsManager.GetTop() is null or IGameWindow) return;
        windowsManager.Back();
        Tween.Call(CloseDelay, ClosePopups, life);
    }

    /// <summary>Goes on later; the player can do nothing until then.</summary>
    private void GoOnAfter(double seconds, Action next)
    {
        userInputHelper.EnableUserActions(false);
        Tween.Call(seconds, () =>
        {
            // Input comes back before the next step, so that a window opened by it can be used.
            userInputHelper.EnableUserActions(true);
            next();
        }, life);
    }
}
