namespace Twinsight.Game;

/// <summary>A sample of an alternative to watching a video ad: its button shows the item's price but gives the reward for free.</summary>
public sealed class RewardedSpecialButtonSample(SimpleButton button) : RewardedSpecialButtonBase
{
    public static RewardedSpecialButtonSample Put(Node parent)
    {
        var button = Buttons.Secondary(parent, Words.Plain(""));
        return button.Node.Add(new RewardedSpecialButtonSample(button));
    }

    public override void OnSubscribe() => button.Subscribe(() =>
    {
        InvokeAnalyticAction();
        InvokeAccepted();
    });

    public override void OnUnsubscribe() => button.UnsubscribeAll();

    public override void SetLockState(bool isLocked) => button.Interactable = !isLocked;

    protected override void OnShow() => button.SetText(Words.Plain($"Price: {Item.SpecialPrice} for {Item.SpecialCountReward}"));
}
