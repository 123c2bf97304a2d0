namespace Twinsight.Framework.UI.Windows;

/// <summary>Covers a module while it waits for its server. It is opened with what is to happen when it closes.</summary>
public sealed class LoadingScreen(SimpleButton backButton, Node glass) : AbstractWindowViewController, IOpen<Action>
{
    private const float Radius = 24, TurnsPerSecond = 0.45f;

    private Action? _screenClosed;

    public override string ScreenId => "loading_screen";

    public void Open(Action value) => _screenClosed = value;

    protected override void OnUpdate()
    {
        var (sine, cosine) = Math.SinCos(App.Current.Clock.RealNow * TurnsPerSecond * Math.Tau);
        glass.Offset = new Vector2((float)cosine, (float)sine) * Radius;
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        backButton.Subscribe(GoBack);
        _manager.OnEscape = GoBack;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        backButton.Unsubscribe(GoBack);
    }

    protected override void HideLogic(Action? onComplete)
    {
        // Forgotten first: it runs once for each opening.
        var closed = _screenClosed;
        _screenClosed = null;
        closed?.Invoke();
        base.HideLogic(onComplete);
    }

    private void GoBack() => _manager.Back();
}
