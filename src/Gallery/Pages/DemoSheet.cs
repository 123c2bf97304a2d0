namespace Twinsight.Gallery;

/// <summary>A second full window, which slides away downwards.</summary>
internal sealed class DemoSheet(SimpleButton done) : AbstractWindowViewController
{
    public override string ScreenId => "DemoSheet";

    public static DemoSheet Build(Node window)
    {
        window.Add(new PlainColor()).In(Tone.Inset);
        var body = PopupBody.Put(window, new Medallion("info"), Words.Plain("A second window"), Words.Plain("It covers the first one, which takes no input until this one is gone."));
        return new DemoSheet(Buttons.Primary(body.Buttons, Words.Plain("Done")));
    }

    protected override void OnSubscribe() => done.Subscribe(Close);

    protected override void OnUnsubscribe() => done.UnsubscribeAll();

    private void Close() => _manager.Back(new QuorTransition(QuorTransitionType.Back, QuorTransitionDirection.UpToDown));
}
