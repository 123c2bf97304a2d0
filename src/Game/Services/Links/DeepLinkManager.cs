using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Game;

/// <summary>Handles links that open the program, such as "twinsight://liveops".</summary>
public sealed class DeepLinkManager : IDisposable
{
    private DeepLinkHandler? _handler;

    // Null after the first menu has read it.
    private string? _launchLink = "";

    /// <summary>Raised when a link is opened while the game is running.</summary>
    public event Action<string>? DeepLinkUpdatedEvent;

    /// <summary>The last opened link, for features that start later; empty if there was none.</summary>
    public string CachedDeepLink { get; set; } = "";

    /// <summary>The last link received before the first menu or level opened. It can be read once; after that, or without a link, this is empty.</summary>
    public string DeepLink
    {
        get
        {
            string link = _launchLink ?? "";
            _launchLink = null;
            return link;
        }
    }

    /// <summary>Opens the screen that a link leads to; returns false if that isn't possible now. Set by the live events, the only target of links.</summary>
    public Func<string, bool>? ScreenOpener { get; set; }

    public void Initialize()
    {
        CachedDeepLink = _launchLink = TakeNativeLink();
        _handler = new Node(nameof(DeepLinkHandler), App.Current.Scenes.Persistent.Root).Add<DeepLinkHandler>();
        _handler.DeepLinkActivated += DeepLinkProcessing;
        // Some devices deliver a link only when the program gets the focus again.
        _handler.GotFocus += () => DeepLinkProcessing(TakeNativeLink());
    }

    public void Dispose() => _handler?.Remove();

    /// <summary>Opens the screen that the link leads to, if possible.</summary>
    public bool TryOpen(string link) => link.Length > 0 && ScreenOpener?.Invoke(link) == true;

    private static string TakeNativeLink()
    {
        string link = CallStatic<string>(AndroidModule.QuorUtils, "GetDeepLink");
        CallStatic(AndroidModule.QuorUtils, "ClearDeepLink");
        return link;
    }

    private void DeepLinkProcessing(string link)
    {
        if (link.Length == 0) return;
        CachedDeepLink = link;
        // The splash ignores links, so the first menu opens the last one. A new player's first level comes before that menu and ignores links for good.
        if (_launchLink != null && App.Current.Scenes.Active.Number != (int)Scenes.Game) _launchLink = link;
        DeepLinkUpdatedEvent?.Invoke(link);
    }
}

/// <summary>Raises events when the running program is opened with a link, and when its window gets the focus.</summary>
public sealed class DeepLinkHandler : Component
{
    public event Action<string>? DeepLinkActivated;

    public event Action? GotFocus;

    /// <summary>Passes a link to the game.</summary>
    public void InvokeDeepLinkActivated(string link) => DeepLinkActivated?.Invoke(link);

    protected override void OnCreate() => App.Current.Device.LinkOpened += InvokeDeepLinkActivated;

    protected override void OnDestroy() => App.Current.Device.LinkOpened -= InvokeDeepLinkActivated;

    protected override void OnFocus(bool focused)
    {
        if (focused) GotFocus?.Invoke();
    }
}
