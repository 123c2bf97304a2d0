namespace Twinsight.Framework.UI.Windows;

/// <summary>Covers the screen while a module waits for its server. Open it with the action to run when it closes.</summary>
public sealed class LoadingScreen : AbstractWindowViewController, IOpen<Action>
{
    private Action? _screenClosed;

    public override string ScreenId => "loading_screen";

    public void Open(Action value) => _screenClosed = value;

    protected override void HideLogic(Action? onComplete)
    {
        // Clear it first, because it must run only once.
        var closed = _screenClosed;
        _screenClosed = null;
        closed?.Invoke();
        base.HideLogic(onComplete);
    }
}

/// <summary>Creates the loading screen: a circling magnifying glass and a back button.</summary>
public static class LoadingLayout
{
    public static LoadingScreen Build(Node window)
    {
        var body = new Node("Body", window).Stretch();
        ScreenFrame.Put(body);
        // There is only an animation for showing the screen. It has to close at once, because other code waits for that.
        window.Add(new PopupShowAnimation(body.Add(new Group())) { ContentScale = 1 });
        MagnifierAnimation.Put(body);
        var text = Labels.H3(body, CommonTexts.Loading);
        (text.Wraps, text.Node.Offset) = (false, new Vector2(0, -116));
        return new LoadingScreen();
    }
}
