namespace Twinsight.Framework.Platform;

/// <summary>Holds the device's modules by name, and delivers their messages to the game.</summary>
/// <remarks>Messages are delivered on the main thread in the order of sending, at the earliest in the next frame or when the window loses the focus.</remarks>
public sealed class NativeModules : Component
{
    private static readonly PerApp<NativeModules> Installed = new();

    private readonly Dictionary<string, NativeModule> _modules = [];
    private readonly Queue<(long Frame, string Name, string Data)> _messages = [];
    private JavaMessageHandler? _handler;

    /// <summary>Raised when the window gets (true) or loses (false) the focus.</summary>
    public event Action<bool>? FocusChanged;

    /// <summary>Raised when the program ends.</summary>
    public event Action? Ending;

    /// <summary>The current modules. Throws if they are not installed yet.</summary>
    public static NativeModules Current => Installed.Value
        ?? throw new InvalidOperationException(
            $"The device's modules were called before they were installed; first call {nameof(DesktopModules)}.{nameof(DesktopModules.Install)}.");

    /// <summary>Whether the modules are installed.</summary>
    public static bool IsInstalled => Installed.Value != null;

    /// <summary>Creates an empty set of modules and makes it the current one.</summary>
    public static NativeModules Install() => Installed.Value = PersistentNode.CreateWith<NativeModules>(nameof(NativeModules));

    public void Add(string name, NativeModule module) => _modules.Add(name, module);

    public NativeModule Find(string name) =>
        _modules.GetValueOrDefault(name) ?? throw new TypeLoadException($"This device has no module '{name}'.");

    /// <summary>Sets the handler that receives all messages from now on.</summary>
    public void SetHandler(JavaMessageHandler handler) => _handler = handler;

    public void Send(string name, string data) => _messages.Enqueue((App.Current.Clock.Frame, name, data));

    protected override void OnUpdate() => Deliver(App.Current.Clock.Frame - 1);

    protected override void OnFocus(bool focused)
    {
        FocusChanged?.Invoke(focused);
        // No frames run in the background, so deliver everything now: listeners may have to save data.
        if (!focused) Deliver(App.Current.Clock.Frame);
    }

    protected override void OnQuit() => Ending?.Invoke();

    private void Deliver(long lastFrame)
    {
        while (_handler != null && _messages.TryPeek(out var message) && message.Frame <= lastFrame)
        {
            _messages.Dequeue();
            try
            {
                _handler.OnMessage(message.Name, message.Data);
            }
            catch (Exception e)
            {
                Log.Error($"Handling the device's message '{message.Name}' failed; later messages are still handled.", e);
            }
        }
    }
}
