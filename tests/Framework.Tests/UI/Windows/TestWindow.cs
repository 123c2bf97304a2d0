namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>A window that records its calls. The type argument is its name.</summary>
internal sealed class TestWindow<T> : AbstractWindowController<TestView<T>>, IOpen<string>
{
    /// <summary>An action that the next window of this type runs when it subscribes.</summary>
    public static Action<IWindowsManager>? DuringSubscribe { get; set; }

    public override string ScreenId => typeof(T).Name;

    public int Clicks { get; private set; }

    public int Escapes { get; private set; }

    public TestView<T> View => _view;

    public void Open(string value) => Write($"tell {value}");

    protected override void OnSubscribe()
    {
        Write("on");
        _view.Button.Clicked += () => Clicks++;
        var action = DuringSubscribe;
        DuringSubscribe = null;
        action?.Invoke(_manager);
        _manager.OnEscape = () => Escapes++;
    }

    protected override void OnUnsubscribe()
    {
        Write("off");
        // Some windows set an empty action to ignore hasty key presses. It must never apply to the next window that has its own action.
        _manager.OnEscape = () => { };
    }

    protected override void OnShow(bool playAnimation, Action? onComplete)
    {
        Write("show");
        base.OnShow(playAnimation, onComplete);
    }

    protected override void OnHide(bool playAnimation, Action? onComplete)
    {
        Write("hide");
        base.OnHide(playAnimation, onComplete);
    }

    protected override void AfterShow() => Write("stands");

    protected override void AfterHide() => Write("rests");

    protected override void OnUnload() => Write("ends");

    private static void Write(string what) => WindowStage.Write($"{typeof(T).Name} {what}");
}
