namespace Twinsight.Game;

/// <summary>Offers a second chance after a loss: the player continues for coins or a video, or restarts the level.</summary>
/// <param name="view">The owner of the delayed calls, which are cancelled when the view is destroyed.</param>
/// <param name="goOn">Continues the level with another life or minute.</param>
/// <param name="giveUp">Called when the player has declined all offers, with the placement of the ad that may follow.</param>
internal sealed class SecondChanceOffer(
    UI.GameWindowController screen, UI.GameWindowView view, IWindowsManager windows, Action goOn, Action<AdsPlacements> giveUp)
{
    // The last medals are still flying to the combo.
    private const double ComboDelay = 0.8;
    // By then the first popup covers the screen.
    private const double DarkDelay = 0.6;
    private const double TokensDelay = 0.3, CloseDelay = 0.1;

    // The drawing order of the coins while a popup asks for them, and otherwise.
    private const int OverPopups = 20, UnderPopups = 3;

    private readonly GameModeController _modes = ProjectContext.Require<GameModeController>();
    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();
    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly UserInputHelper _input = ProjectContext.Require<UserInputHelper>();

    private readonly int _cost =
        ProjectContext.Require<GameplaySettingsProvider>().GetSecondChanceCost(
            GameModeHelper.IsLivesGameMode(ProjectContext.Require<GameModeController>().Mode));

    private bool HasLives => GameModeHelper.IsLivesGameMode(_modes.Mode);

    private bool HasPointsAtStake => screen.ComboPoints > 0;

    public void Start()
    {
        screen.SetPauseLevelTimer(true);
        if (ComboHelper.IsEnabled) CallAfterDelay(ComboDelay, OpenBackdrop);
        else OpenBackdrop();
    }

    private void OpenBackdrop() =>
        windows.OpenBlur(new BlurBackSettings { OnOpen = ShowPopUp, ShowShadow = false, AutoClose = false });

    private void ShowPopUp()
    {
        if (HasPointsAtStake && windows.GetTop()?.GetView()?.Get<BlurBackView>() is { } backdrop)
            Tween.Call(DarkDelay, backdrop.Darken, backdrop).InRealTime();
        if (DevicePrefsManager.IsCoinsMode && _inventory.Count(ProductsHelper.Coins) >= _cost)
        {
            screen.SetCoinsCounterLayerOrder(OverPopups);
            windows.Open<CoinsRewardedPopupController, CoinsRewardedPopupSettings>(
                new CoinsRewardedPopupSettings(LoseRewardedOkCoins, HandleDeclinedOffer, HasPointsAtStake), isPopup: true);
            return;
        }
        ProjectContext.Require<TwinsightRewardedManager>().GetReward(
            HasLives ? RewardedType.live : RewardedType.time, false, null, LoseRewardedSuccess, HandleDeclinedOffer, LoseRewardedContinue,
            onEarned: ProjectContext.Require<LevelProgressProvider>().Service.ResumeSaving);
    }

    /// <summary>Takes the coins and continues the level.</summary>
    private void LoseRewardedOkCoins()
    {
        _inventory.Take(ProductsHelper.Coins, _cost);
        screen.SetCoinsCounterLayerOrder(UnderPopups);
        LoseRewardedSuccess();
        LoseRewardedContinue();
        _analytics.SendSpentGameCurrencyEvent(_cost, false);
    }

    /// <summary>Shows the level again after the player has paid or watched the video.</summary>
    private void LoseRewardedSuccess()
    {
        PlaybackController.PlayPlaylist(nameof(EMusicType.GameMusic));
        CloseCommonBlurScreen();
        screen.UpdateCoinsCounter();
        if (!HasLives) screen.AddTime(TimerCoreController.SecondChanceValue);
        _analytics.SendScreenAction("lose_screen", "second_chance", _modes.Actual, _modes.Stage, _modes.Mode);
    }

    /// <summary>Continues the level with the additional life or time.</summary>
    private void LoseRewardedContinue()
    {
        goOn();
        screen.SetPauseLevelTimer(false);
    }

    /// <summary>Handles a declined offer. A player who would lose points gets another one.</summary>
    private void HandleDeclinedOffer()
    {
        if (HasPointsAtStake) CallAfterDelay(TokensDelay, OfferToKeepPoints);
        else LoseRewardedCancel(AdsPlacements.game_restart);
    }

    private void OfferToKeepPoints()
    {
        screen.SetPauseLevelTimer(true);
        windows.Open<LoseTokensPopupController, LoseTokensPopupSettings>(new LoseTokensPopupSettings
        {
            Tokens = screen.ComboPoints,
            Price = _cost,
            Stage = _modes.Stage,
            Level = _modes.Actual,
            GameMode = _modes.Mode,
            CoinsAction = LoseRewardedOkCoins,
            AdAction = LoseRewardedSuccess,
            ContinueAction = LoseRewardedContinue,
            RestartAction = () => LoseRewardedCancel(AdsPlacements.lose_crowns),
        }, isPopup: true);
    }

    /// <summary>Restarts the level.</summary>
    private void LoseRewardedCancel(AdsPlacements placement)
    {
        screen.SetCoinsCounterLayerOrder(UnderPopups);
        giveUp(placement);
    }

    /// <summary>Closes one window after the other until the level's screen is on top.</summary>
    private void CloseCommonBlurScreen()
    {
        if (windows.GetTop() is null or IGameWindow) return;
        windows.Back();
        Tween.Call(CloseDelay, CloseCommonBlurScreen, view);
    }

    /// <summary>Calls an action after a delay, and blocks the player's input until then.</summary>
    private void CallAfterDelay(double seconds, Action next)
    {
        _input.EnableUserActions(false);
        Tween.Call(seconds, () =>
        {
            _input.EnableUserActions(true);
            next();
        }, view);
    }
}
