namespace Twinsight.Game;

/// <summary>Raises an event in every frame for services that are not components, and another when the network state changes.</summary>
public sealed class ZentHelper : Component
{
    private const double NetworkCheckSeconds = 0.5;

    private Reachability _networkReachability;
    private ILocalizationController? _localizationController;

    /// <summary>Raised when the network connects, disconnects or changes its type.</summary>
    public event Action<Reachability>? OnChangeNetworkReachability;

    /// <summary>Raised in every frame.</summary>
    public event Action? UpdateEvent;

    /// <param name="localizationController">The languages between which <see cref="NextLanguage"/> and <see cref="PrevLanguage"/> switch.</param>
    public void Init(ILocalizationController localizationController) => _localizationController = localizationController;

    /// <summary>Switches to the next language; used to check screens in all languages.</summary>
    public void NextLanguage() => SwitchLanguage((index, count) => (index + 1) % count);

    public void PrevLanguage() => SwitchLanguage((index, count) => index > 0 ? index - 1 : count - 1);

    protected override void OnCreate()
    {
        Node.KeepBetweenScenes();
        _networkReachability = App.Current.Http.Reachability;
    }

    protected override void OnStart() => Run(WatchNetwork());

    protected override void OnUpdate() => Listeners.Notify(UpdateEvent, Node, static listener => listener());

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
            NotifyNetworkChanged(reachability);
        }
    }

    private void NotifyNetworkChanged(Reachability reachability)
    {
        _networkReachability = reachability;
        Listeners.Notify(OnChangeNetworkReachability, Node, listener => listener(reachability));
    }
}
