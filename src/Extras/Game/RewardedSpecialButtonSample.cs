namespace Twinsight.Game;

/// <summary>A pattern for other ways to take what a video is offered for: it names the price of the item, and gives the reward for nothing.</summary>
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

    protected override void OnShow() => button.Say(Words.Plain($"Price: {Item.SpecialPrice} for {Item.SpecialCountReward}"));
}
