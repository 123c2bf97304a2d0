using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Game;

/// <summary>Takes the links that the program is opened with, such as "twinsight://liveops", and gives each of them to the game once.</summary>
public sealed class DeepLinkManager : IDisposable
{
    private DeepLinkHandler? _handler;
    private string _waiting = "";

    /// <summary>Raised with a link that comes while the game runs, and is the next <see cref="DeepLink"/> by then.</summary>
    public event Action<string>? DeepLinkUpdatedEvent;

    /// <summary>The last link, for features that look at it when they start; empty when there was none.</summary>
    public string CachedDeepLink { get; set; } = "";

    /// <summary>The link that nobody has followed yet: the next menu does. It is handed out once; without one this is empty.</summary>
    public string DeepLink
    {
        get
        {
            string link = _waiting;
            _waiting = "";
            return link;
        }
    }

    /// <summary>Opens the screen that a link names. The events set it, to whose screens alone links lead; false when it can't open this one now.</summary>
    public Func<string, bool>? ScreenOpener { get; set; }

    public void Initialize()
    {
        CachedDeepLink = _waiting = TakeNativeLink();
        _handler = new Node(nameof(DeepLinkHandler), App.Current.Scenes.Lasting.Root).Add<DeepLinkHandler>();
        _handler.DeepLinkActivated += DeepLinkProcessing;
        // Some devices keep a link for the program until it comes back.
        _handler.GotFocus += () => DeepLinkProcessing(TakeNativeLink());
    }

    public void Dispose() => _handler?.Remove();

    /// <summary>The player is where the link leads: no menu has to follow it any more.</summary>
    public void Forget() => _waiting = "";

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
        CachedDeepLink = _waiting = link;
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
