namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>A running app with a window manager and the windows <see cref="A"/>, <see cref="B"/>, <see cref="C"/> and <see cref="OneOff"/>.</summary>
internal sealed class WindowStage : IDisposable
{
    public WindowStage(float seconds = 0.3f, Vector2? size = null)
    {
        Calls.Clear();
        Game = new Headless(size);
        Settings = new UiSceneSettings()
            .Add(TestView<A>.Layout(seconds))
            .Add(TestView<B>.Layout(seconds))
            .Add(TestView<C>.Layout(seconds))
            .Add(TestView<OneOff>.Layout(seconds, isOneOff: true));
        Manager = NewManager("Windows", 0);
    }

    public sealed class A;
    public sealed class B;
    public sealed class C;
    public sealed class OneOff;

    /// <summary>All calls to the windows, in order.</summary>
    public static List<string> Calls { get; } = [];

    /// <summary>The call that throws an exception the next time; null for none.</summary>
    public static string? Failing { get; set; }

    public Headless Game { get; }

    public UiSceneSettings Settings { get; }

    public WindowsManager Manager { get; }

    public WindowsManager NewManager(string name, int order)
    {
        var manager = WindowsManager.Create(name, order: order);
        manager.Initialize(Settings, null);
        manager.OpenWindow += c => Calls.Add($"{c.ScreenId} opened");
        manager.WindowClosed += c => Write($"{c.ScreenId} closed");
        return manager;
    }

    public static void Write(string call)
    {
        Calls.Add(call);
        if (call != Failing) return;
        Failing = null;
        throw new InvalidOperationException(call);
    }

    public TestWindow<T> Get<T>() => Manager.GetController<TestWindow<T>>() ?? throw new InvalidOperationException("There is no such window.");

    /// <summary>Runs a script such as "A; wait; popup B; back", which opens and closes windows and waits for their animations.</summary>
    public void Play(string script)
    {
        foreach (var step in script.Split("; "))
        {
            switch (step.Split(' '))
            {
                case ["wait"]: Game.StepSeconds(1); break;
                case ["frame"]: Game.Step(); break;
                case ["back"]: Manager.Back(); break;
                case ["back", var count]: Manager.Back(int.Parse(count)); break;
                case ["topmost"]: Manager.CloseTopmost(withOpenPrevious: false); break;
                case ["all"]: Manager.CloseAll(); break;
                case [var name]: Do("open", name); break;
                case [var what, var name]: Do(what, name); break;
            }
        }
    }

    /// <summary>Returns the visible windows from back to front; a star marks those that take input.</summary>
    public string Seen() => string.Join(" ", Manager.Node.Children
        .Select(n => n.Components.OfType<AbstractWindowView>().FirstOrDefault())
        .Where(v => v is { Node.ActiveInTree: true })
        .Select(v => v!.GetType().GenericTypeArguments[0].Name + (v.Node.Get<InputGate>() is { Enabled: true } ? "*" : ""))); // null is filtered out above

    public void Dispose() => Game.Dispose();

    private void Do(string what, string name)
    {
        if (name == nameof(A)) Do<A>(what);
        else if (name == nameof(B)) Do<B>(what);
        else if (name == nameof(C)) Do<C>(what);
        else Do<OneOff>(what);
    }

    private void Do<T>(string what)
    {
        if (what == "open") Manager.Open<TestWindow<T>>();
        else if (what == "popup") Manager.Open<TestWindow<T>>(isPopup: true);
        else if (what == "slide") Manager.Open<TestWindow<T>>(new QuorTransition(QuorTransitionType.Forward, QuorTransitionDirection.DownToUp));
        else if (what == "tell") Manager.Open<TestWindow<T>, string>("hello");
        else if (what == "close") Assert.True(Manager.Close<TestWindow<T>>());
        else if (what == "return") Manager.BackToSelectWindow<TestWindow<T>>();
        else throw new ArgumentException($"There is no step '{what}'.");
    }
}
