using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Game;

/// <summary>Takes the links that the program is opened with, such as "twinsight://liveops".</summary>
public sealed class DeepLinkManager : IDisposable
{
    private DeepLinkHandler? _handler;
    private string _launchLink = "";

    /// <summary>Raised with a link that comes while the game runs.</summary>
    public event Action<string>? DeepLinkUpdatedEvent;

    /// <summary>The last link, for features that look at it when they start; empty when there was none.</summary>
    public string CachedDeepLink { get; set; } = "";

    /// <summary>The link that the program was started with, for the first menu. It is handed out once; later, and without one, this is empty.</summary>
    public string DeepLink
    {
        get
        {
            string link = _launchLink;
            _launchLink = "";
            return link;
        }
    }

    /// <summary>Opens the screen that a link names. The events set it, to whose screens alone links lead; false when it can't open this one now.</summary>
    public Func<string, bool>? ScreenOpener { get; set; }

    public void Initialize()
    {
        CachedDeepLink = _launchLink = TakeNativeLink();
        _handler = new Node(nameof(DeepLinkHandler), App.Current.Scenes.Lasting.Root).Add<DeepLinkHandler>();
        _handler.DeepLinkActivated += DeepLinkProcessing;
        // Some devices keep a link for the program until it comes back.
        _handler.GotFocus += () => DeepLinkProcessing(TakeNativeLink());
    }

    public void Dispose() => _handler?.Remove();

    /// <summary>Opens the screen that the link names, if there is one.</summary>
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
        DeepLinkUpdatedEvent?.Invoke(link);
    }
}

/// <summary>Hears of links that the running program is opened with, and of the player's return to its window.</summary>
public sealed class DeepLinkHandler : Component
{
    public event Action<string>? DeepLinkActivated;

    public event Action? GotFocus;

    /// <summary>Hands a link to the game, whoever has got it.</summary>
    public void InvokeDeepLinkActivated(string link) => DeepLinkActivated?.Invoke(link);

    protected override void OnCreate() => App.Current.Device.LinkOpened += InvokeDeepLinkActivated;

    protected override void OnDestroy() => App.Current.Device.LinkOpened -= InvokeDeepLinkActivated;

    protected override void OnFocus(bool focused)
    {
        if (focused) GotFocus?.Invoke();
    }
}
