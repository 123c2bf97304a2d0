namespace Twinsight.Game;

/// <summary>The game's heartbeat: services that are no components get their frames here, and learn whether there is a network.</summary>
public sealed class ZentHelper : Component
{
    private const double NetworkCheckSeconds = 0.5;

    private Reachability _networkReachability;
    private ILocalizationController? _localizationController;

    /// <summary>Raised when the network has come, gone or changed its kind.</summary>
    public event Action<Reachability>? OnChangeNetworkReachability;

    /// <summary>Raised in every frame.</summary>
    public event Action? UpdateEvent;

    /// <param name="localizationController">For <see cref="NextLanguage"/> and <see cref="PrevLanguage"/>.</param>
    public void Init(ILocalizationController localizationController) => _localizationController = localizationController;

    /// <summary>Switches to the language after the current one, for looking at screens in all of them.</summary>
    public void NextLanguage() => SwitchLanguage((index, count) => (index + 1) % count);

    public void PrevLanguage() => SwitchLanguage((index, count) => index > 0 ? index - 1 : count - 1);

    protected override void OnCreate()
    {
        Node.KeepForever();
        _networkReachability = App.Current.Http.Reachability;
    }

    protected override void OnStart() => Run(WatchNetwork());

    protected override void OnUpdate() => Listeners.Tell(UpdateEvent, Node, static listener => listener());

    private void SwitchLanguage(Func<int, int, int> choose)
    {
        if (_localizationController == null) return;
        var languages = _localizationController.GetLanguagesList();
        int index = languages.IndexOf(_localizationController.GetActual());
        _localizationController.SetLanguage(languages[choose(index, languages.Count)]);
    }

    private IEnumerator<Wait> WatchNetwork()
    {
        while (true)
        {
            yield return Wait.RealSeconds(NetworkCheckSeconds);
            var reachability = App.Current.Http.Reachability;
            if (reachability == _networkReachability) continue;
            TellNetwork(reachability);
        }
    }

    private void TellNetwork(Reachability reachability)
    {
        _networkReachability = reachability;
        Listeners.Tell(OnChangeNetworkReachability, Node, listener => listener(reachability));
    }
}
