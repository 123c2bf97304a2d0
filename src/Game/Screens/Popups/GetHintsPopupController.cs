namespace Twinsight.Game;

/// <summary>Tells the player about free hints, which are given for returning through a notification.</summary>
public sealed class GetHintsPopupController : AbstractWindowController<GetHintsPopupView>
{
    public override string ScreenId => "FreeHintsAlert";

    public static GetHintsPopupView Build(Node window)
    {
        const int count = 3;
        var popup = PopupFrame.Put(window, new Medallion("bulb-color", Tone.HoneySoft, Bonus: Numbers.Text(count)), "free_hints_title", "free_hints_text");
        Confetti.Put(popup.Screen);
        return new GetHintsPopupView(Buttons.Primary(popup.Buttons, "free_hints_button"));
    }

    protected override void OnSubscribe() => _view.Apply.Subscribe(() => _manager.Back());
}

/// <summary>The view of the popup about free hints.</summary>
public sealed class GetHintsPopupView(SimpleButton apply) : AbstractWindowView
{
    public SimpleButton Apply => apply;
}
