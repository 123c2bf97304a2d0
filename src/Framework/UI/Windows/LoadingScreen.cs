namespace Twinsight.Framework.UI.Windows;

/// <summary>Covers a module while it waits for its server. It is opened with what is to happen when it closes.</summary>
public sealed class LoadingScreen : AbstractWindowViewController, IOpen<Action>
{
    private Action? _screenClosed;

    public override string ScreenId => "loading_screen";

    public void Open(Action value) => _screenClosed = value;

    protected override void HideLogic(Action? onComplete)
    {
        // Forgotten first: it runs once for each opening.
        var closed = _screenClosed;
        _screenClosed = null;
        closed?.Invoke();
        base.HideLogic(onComplete);
    }
}

/// <summary>Builds the loading screen: a magnifying glass that circles over the ground, and the way back.</summary>
public static class LoadingLayout
{
    public static LoadingScreen Build(Node window)
    {
        var body = new Node("Body", window).Stretch();
        ScreenFrame.Put(body);
        // It comes softly but goes at once, so that what waits for its end never overtakes it.
        window.Add(new PopupShowAnimation(body.Add(new Group())) { ContentScale = 1 });
        MagnifierAnimation.Put(body);
        var text = Labels.H3(body, CommonTexts.Loading);
        (text.Wraps, text.Node.Offset) = (false, new Vector2(0, -116));
        return new LoadingScreen();
    }
}
