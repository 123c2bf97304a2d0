namespace Twinsight.Framework.UI.Windows;

public sealed partial class WindowsManager
{
    private List<UiSceneSettingsBase> _settings = [];
    private IDeviceTypeProvider _deviceTypeProvider = new DeviceTypeProvider();
    private ILocalizationListener? _localizationProvider;
    private CanvasScalerUtil? _canvasScalerUtil;

    /// <summary>Makes a canvas over the whole screen with a manager on it, still to be initialized.</summary>
    /// <param name="order">Canvases with higher numbers lie over others.</param>
    /// <param name="hearsBackKey">Whether it listens for the back key itself; a scene has its own listener for that.</param>
    public static WindowsManager Create(string name, Node? parent = null, int order = 0, bool hearsBackKey = true)
    {
        var node = new Node(name, parent) { Order = order };
        node.Add(new Canvas());
        var manager = node.Add(new WindowsManager());
        node.Add(new CanvasScalerUtil());
        if (hearsBackKey) node.Add(new DefaultBackButtonListener());
        return manager;
    }

    /// <summary>Begins with the settings that the manager has already.</summary>
    public void Initialize(ILocalizationListener? localizationListener) => Initialize(_settings, localizationListener);

    public void Initialize(UiSceneSettingsBase settings, ILocalizationListener? localizationProvider) => Initialize([settings], localizationProvider);

    public void Initialize(List<UiSceneSettingsBase> settings, ILocalizationListener? localizationProvider) =>
        Initialize(settings, new DeviceTypeProvider(), localizationProvider);

    public void Initialize(UiSceneSettingsBase settings, IDeviceTypeProvider deviceTypeProvider, ILocalizationListener? localizationProvider) =>
        Initialize([settings], deviceTypeProvider, localizationProvider);

    public void Initialize(List<UiSceneSettingsBase> settings, IDeviceTypeProvider deviceTypeProvider, ILocalizationListener? localizationProvider) =>
        Initialize(settings, deviceTypeProvider, localizationProvider, new NavigationStack(this));

    public void Initialize(
        List<UiSceneSettingsBase> settings, IDeviceTypeProvider deviceTypeProvider, ILocalizationListener? localizationProvider,
        INavigationStack navigationStack) =>
        Initialize(settings, deviceTypeProvider, localizationProvider, navigationStack, Node.Get<CanvasScalerUtil>(), Node.Get<IBackButtonListener>());

    /// <summary>Begins, or begins anew: what was open before is destroyed.</summary>
    public void Initialize(
        List<UiSceneSettingsBase> settings, IDeviceTypeProvider deviceTypeProvider, ILocalizationListener? localizationProvider,
        INavigationStack navigationStack, CanvasScalerUtil? canvasScalerUtil, IBackButtonListener? backButtonListener)
    {
        Unload();
        Orientation = ScreenOrientation;
        (_settings, _stack) = (settings, navigationStack);
        (_deviceTypeProvider, _localizationProvider, _canvasScalerUtil) = (deviceTypeProvider, localizationProvider, canvasScalerUtil);
        _windowViews.Clear();
        navigationStack.WindowClosed = TellClosed;
        if (backButtonListener != null) backButtonListener.BackClick = GoBack;
        IsInitialized = true;
    }
}
