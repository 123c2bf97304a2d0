namespace Twinsight.Game;

/// <summary>The popup that offers a reward for a video. If there is no video, the player waits some seconds and may then get the reward for free.</summary>
public sealed class RewardedPopupVc(PopupBody popup, RewardedAdButton watch, SimpleButton cancel) : AbstractWindowViewController, IOpen<RewardedManager>
{
    private const float Width = 327;
    private const double FadeSeconds = 0.15;

    // Set by Open, which is called before all other methods except Build.
    private RewardedManager _rewardedManager = null!;
    private RewardedSpecialButtonBase? _specialButton;
    private int _triesUsed;
    private bool _isNoAd, _isCompleted;

    public override string ScreenId => "rewarded_popup";

    public RewardedAdButton WatchButton => watch;

    public SimpleButton Cancel => cancel;

    private RewardedItem Item => _rewardedManager.RewardedItem;

    public static RewardedPopupVc Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("paw"), Words.Plain(""), Words.Plain(""), Width)
            .In(RewardedThemeColorsKey.rw_popup_bg, RewardedThemeColorsKey.rw_title, RewardedThemeColorsKey.rw_description)
            .WithBackdrop(BackdropColors.Of(RewardedThemeColorsKey.rw_background_transparent));
        return new RewardedPopupVc(popup, RewardedAdButton.Put(popup.Buttons),
            Buttons.Text(popup.Buttons, Words.Plain("")).WithTextColors(Tone.Ink2, RewardedThemeColorsKey.rw_btn_cancel_highlighted));
    }

    public void Open(RewardedManager rewardedManager)
    {
        _rewardedManager = rewardedManager;
        _isNoAd = rewardedManager.Reason == OpenReason.no_ads;
        // The failed attempt that opened the popup counts as the first one.
        _triesUsed = _isNoAd ? 1 : 0;
        rewardedManager.SendAnalyticsPopupOpen();
    }

    /// <summary>Sets the texts and pictures for the offer, or for the message that there is no video.</summary>
    /// <param name="isBrought">Whether an animal brings the reward. The count is hidden then, because it would look like the price of a video.</param>
    public void ShowOffer(RewardedItem item, bool isNoAd, bool isBrought)
    {
        popup.Medallion = isNoAd ? new Medallion("video-asleep", RewardedThemeColorsKey.rw_icon_noad_base) { Size = 136, IconSize = 82 }
            : item.Icon.Length == 0 ? null
            : new Medallion(item.Icon, item.Disc, Bonus: isBrought ? null : FormatCount(item)) { Outline = RewardedThemeColorsKey.rw_gift_counter_outline };
        if (isNoAd && popup.Node.Find("Top") is { } medallion) SleepLetters.Put(medallion, RewardedThemeColorsKey.rw_icon_noad_content);
        popup.Title?.SetText(isNoAd ? RewardedLocalizationKeys.NoAdsTitle : item.TitleKey);
        popup.Text?.SetText(isNoAd ? RewardedLocalizationKeys.NoAdsText : Words.Format(item.DescriptionLocalizationKey, item.CountRewards));
        watch.SetText(isNoAd ? RewardedLocalizationKeys.TryAgain : item.ButtonOkKey);
        cancel.SetText(isNoAd ? RewardedLocalizationKeys.GiveUp : item.ButtonCancelKey);
    }

    protected override void Fill()
    {
        ShowOffer(Item, _isNoAd, _rewardedManager.IsBroughtByAnimal);
        if (Item.SpecialButton?.Invoke(popup.Buttons) is not RewardedSpecialButtonBase special) return;
        _specialButton = special;
        special.Node.ToBack();
        special.Show(_isNoAd, Item, _rewardedManager);
    }

    protected override void AfterShow()
    {
        watch.Show(_rewardedManager, _isNoAd, OnAdClicked, OnTryUsed);
        _rewardedManager.InvokePopupShown();
    }

    protected override void OnSubscribe()
    {
        // Declining one of these rewards ends the level, so neither the back key nor quick clicks on the pictures must do it by accident.
        if (Item.Key is nameof(RewardedType.live) or nameof(RewardedType.time))
        {
            _manager.OnEscape = static () => { };
            cancel.Button.IsCostly = true;
        }
        watch.Subscribe();
        cancel.Subscribe(OnCancelClick);
        if (_specialButton is { } special)
        {
            special.RewardedAccepted += OnRewardedAcceptedBySpecial;
            special.RequestFromButton += OnRequestFromButton;
            special.OnSubscribe();
        }
        if (_isNoAd && _rewardedManager.NeedForceAttempt()) watch.AutomaticClick();
    }

    protected override void OnUnsubscribe()
    {
        watch.Abort();
        if (_specialButton is not { } special) return;
        special.RewardedAccepted -= OnRewardedAcceptedBySpecial;
        special.RequestFromButton -= OnRequestFromButton;
        special.OnUnsubscribe();
    }

    protected override void AfterHide() => _rewardedManager.CloseScene();

    private static string FormatCount(RewardedItem item) =>
        string.Format(LocalizationController.Instance?.GetValueByKey(RewardedLocalizationKeys.Count) ?? "{0}", Numbers.Text(item.CountRewards));

    private void OnAdClicked()
    {
        _specialButton?.SetLockState(true);
        cancel.Interactable = false;
        _rewardedManager.ShowReward(OnAdCallback);
    }

    private void OnAdCallback(AdState state)
    {
        switch (state)
        {
            case AdState.shown:
                watch.LockAndSetStub();
                // Hide the popup now, so that it isn't visible when the video has ended.
                Fade(0);
                break;
            case AdState.completed:
                _isCompleted = true;
                break;
            case AdState.closed when _isCompleted || _isNoAd:
                Close();
                break;
            case AdState.closed or AdState.noads:
                Unlock();
                break;
        }
    }

    private void OnTryUsed()
    {
        _triesUsed++;
        if (Item.FreeAfter == -1 || _triesUsed < Item.FreeAfter)
        {
            watch.UnlockAndSetActual();
            return;
        }
        _rewardedManager.GiveFreeAfter();
        Close();
    }

    private void OnCancelClick()
    {
        _rewardedManager.SendAnalyticsPopupAction(AnalyticsAction.close);
        Close();
    }

    private void OnRewardedAcceptedBySpecial()
    {
        watch.Lock();
        cancel.Interactable = false;
        _rewardedManager.ShowBySpecial(OnAdCallback);
    }

    private void OnRequestFromButton(SpecialButtonStateRequest request)
    {
        if (request.NeedLockAdsButton) watch.Lock();
        else watch.UnlockAndSetActual();
        cancel.Interactable = !request.NeedLockCancelButton;
    }

    private void Fade(float alpha)
    {
        var card = popup.Node.GetOrAdd<Group>();
        App.Current.Tweens.Stop(card);
        card.AlphaTo(alpha, FadeSeconds).InRealTime();
    }

    private void Unlock()
    {
        Fade(1);
        cancel.Interactable = true;
        watch.UnlockAndSetActual();
        _specialButton?.SetLockState(false);
    }

    private void Close() => _manager.Close<RewardedPopupVc>(withOpenPrevious: false);
}
