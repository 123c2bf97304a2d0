namespace Twinsight.Game;

/// <summary>What the screen of a level offers after a loss: the player may go on for coins or a video, or begins anew.</summary>
/// <param name="view">What still waits ends with it.</param>
/// <param name="goOn">The level gives another life, or a minute.</param>
/// <param name="giveUp">The player has declined everything.</param>
/// <param name="leave">To the menu, where the level waits as it was; null where it would be lost.</param>
internal sealed class SecondChanceOffer(
    UI.GameWindowController screen, UI.GameWindowView view, IWindowsManager windows, Action goOn, Action<AdsPlacements> giveUp, Action? leave)
{
    // The last points still fly.
    private const double ComboDelay = 0.8;
    // By then the first popup covers all.
    private const double DarkDelay = 0.6;
    private const double TokensDelay = 0.3, CloseDelay = 0.1;

    // The order of the coins counter in and out of popups.
    private const int OverPopups = 20, UnderPopups = 3;

    private readonly GameModeController _modes = ProjectContext.Require<GameModeController>();
    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();
    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly UserInputHelper _input = ProjectContext.Require<UserInputHelper>();

    private readonly GameplaySettingsProvider _gameplay = ProjectContext.Require<GameplaySettingsProvider>();

    private readonly int _cost =
        ProjectContext.Require<GameplaySettingsProvider>().GetSecondChanceCost(
            GameModeHelper.IsLivesGameMode(ProjectContext.Require<GameModeController>().Mode));

    private bool HasLives => GameModeHelper.IsLivesGameMode(_modes.Mode);

    private bool HasPointsAtStake => screen.ComboPoints > 0;

    public void Begin()
    {
        screen.SetPauseLevelTimer(true);
        if (ComboHelper.IsEnabled) GoOnAfter(ComboDelay, OpenBackdrop);
        else OpenBackdrop();
    }

    private void OpenBackdrop() =>
        windows.OpenBlur(new BlurBackSettings { OnOpen = ShowPopUp, ShowShadow = false, AutoClose = false });

    private void ShowPopUp()
    {
        if (HasPointsAtStake && windows.GetTop()?.GetView()?.Get<BlurBackView>() is { } backdrop)
            Tween.Call(DarkDelay, backdrop.Darken, backdrop).InRealTime();
        if (DevicePrefsManager.IsCoinsMode && !_gameplay.HasChoiceOfCoins && _inventory.Count(ProductsHelper.Coins) >= _cost)
        {
            screen.SetCoinsCounterLayerOrder(OverPopups);
            windows.Open<CoinsRewardedPopupController, CoinsRewardedPopupSettings>(
                new CoinsRewardedPopupSettings(LoseRewardedOkCoins, LoseRewardedCheckComboCancel, HasPointsAtStake), isPopup: true);
            return;
        }
        ProjectContext.Require<TwinsightRewardedManager>().GetReward(
            HasLives ? RewardedType.live : RewardedType.time, false, null, LoseRewardedSuccess, LoseRewardedCheckComboCancel, LoseRewardedContinue, leave);
    }

    /// <summary>The player pays with coins.</summary>
    private void LoseRewardedOkCoins()
    {
        _inventory.Take(ProductsHelper.Coins, _cost);
        screen.SetCoinsCounterLayerOrder(UnderPopups);
        LoseRewardedSuccess();
        LoseRewardedContinue();
        _analytics.SendSpentGameCurrencyEvent(_cost, false);
    }

    /// <summary>The player has paid, or has seen the video: the level is there again.</summary>
    private void LoseRewardedSuccess()
    {
        PlaybackController.PlayPlaylist(nameof(EMusicType.GameMusic));
        CloseCommonBlurScreen();
        screen.UpdateCoinsCounter();
        if (!HasLives) screen.AddTime(TimerCoreController.SecondChanceValue);
        _analytics.SendScreenAction("lose_screen", "second_chance", _modes.Actual, _modes.Stage, _modes.Mode);
    }

    /// <summary>The level goes on, with what the second chance gives.</summary>
    private void LoseRewardedContinue()
    {
        goOn();
        screen.SetPauseLevelTimer(false);
    }

    /// <summary>The player has declined. Who would lose points is asked once more.</summary>
    private void LoseRewardedCheckComboCancel()
    {
        if (HasPointsAtStake) GoOnAfter(TokensDelay, OfferForTokens);
        else LoseRewardedCancel(AdsPlacements.game_restart);
    }

    private void OfferForTokens()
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

    /// <summary>The player begins anew.</summary>
    private void LoseRewardedCancel(AdsPlacements placement)
    {
        screen.SetCoinsCounterLayerOrder(UnderPopups);
        giveUp(placement);
    }

    /// <summary>Closes one window after the other until the game's screen is seen.</summary>
    private void CloseCommonBlurScreen()
    {
        if (windows.GetTop() is null or IGameWindow) return;
        windows.Back();
        Tween.Call(CloseDelay, CloseCommonBlurScreen, view);
    }

    /// <summary>Goes on later; the player can do nothing until then.</summary>
    private void GoOnAfter(double seconds, Action next)
    {
        _input.EnableUserActions(false);
        Tween.Call(seconds, () =>
        {
            _input.EnableUserActions(true);
            next();
        }, view);
    }
}
