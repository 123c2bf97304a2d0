namespace Twinsight.Framework.Platform;

/// <summary>Where the device's modules live: finds them by name and brings their messages to the game.</summary>
/// <remarks>A message arrives on the main thread, in the frame after the one in which it was sent or later, in the order of sending.</remarks>
public sealed class NativeSide : Component
{
    private static readonly PerApp<NativeSide> Installed = new();

    private readonly Dictionary<string, NativeModule> _modules = [];
    private readonly Queue<(long Frame, string Name, string Data)> _messages = [];
    private JavaMessageHandler? _handler;

    /// <summary>The window got (true) or lost (false) the focus.</summary>
    public event Action<bool>? FocusChanged;

    /// <summary>The program ends.</summary>
    public event Action? Ending;

    /// <summary>The modules that the game calls.</summary>
    public static NativeSide Current => Installed.Value
        ?? throw new InvalidOperationException(
            $"The device's modules were called before they were there; start with {nameof(DesktopModules)}.{nameof(DesktopModules.Install)}.");

    /// <summary>Whether there are any modules to call.</summary>
    public static bool IsInstalled => Installed.Value != null;

    /// <summary>Makes a side without modules the current one.</summary>
    public static NativeSide Install() => Installed.Value = LastingNode.With<NativeSide>(nameof(NativeSide));

    public void Add(string name, NativeModule module) => _modules.Add(name, module);

    public NativeModule Find(string name) =>
        _modules.GetValueOrDefault(name) ?? throw new TypeLoadException($"This device has no module '{name}'.");

    /// <summary>Messages go to this handler from now on.</summary>
    public void SetHandler(JavaMessageHandler handler) => _handler = handler;

    public void Send(string name, string data) => _messages.Enqueue((App.Current.Clock.Frame, name, data));

    protected override void OnUpdate() => Deliver(App.Current.Clock.Frame - 1);

    protected override void OnFocus(bool focused)
    {
        FocusChanged?.Invoke(focused);
        // In the background no frame passes, so whoever has to save something must hear of it now.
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
                Log.Error($"The game failed to take the device's message '{message.Name}'; later messages go on.", e);
            }
        }
    }
}
