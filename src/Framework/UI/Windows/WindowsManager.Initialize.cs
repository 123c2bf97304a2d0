namespace Twinsight.Framework.UI.Windows;

public sealed partial class WindowsManager
{
    private List<UiSceneSettingsBase> _settings = [];
    private IDeviceTypeProvider _deviceType = new DeviceTypeProvider();
    private ILocalizationListener? _localizationProvider;
    private CanvasScalerUtil? _canvasScalerUtil;

    /// <summary>Creates a canvas that fills the screen, with a window manager that still has to be initialized.</summary>
    /// <param name="order">The drawing order. Canvases with higher numbers are drawn over others.</param>
    /// <param name="hearsBackKey">Whether to add a listener for the back key. Scenes have their own listener.</param>
    public static WindowsManager Create(string name, Node? parent = null, int order = 0, bool hearsBackKey = true)
    {
        var node = new Node(name, parent) { Order = order };
        node.Add(new Canvas());
        var manager = node.Add(new WindowsManager());
        node.Add(new CanvasScalerUtil());
        if (hearsBackKey) node.Add(new DefaultBackButtonListener());
        return manager;
    }

    /// <summary>Initializes the manager with the settings that it already has.</summary>
    public void Initialize(ILocalizationListener? localizationListener) => Initialize(_settings, localizationListener);

    public void Initialize(UiSceneSettingsBase settings, ILocalizationListener? localizationProvider) => Initialize([settings], localizationProvider);

    public void Initialize(List<UiSceneSettingsBase> settings, ILocalizationListener? localizationProvider) =>
        Initialize(settings, new DeviceTypeProvider(), localizationProvider);

    public void Initialize(UiSceneSettingsBase settings, IDeviceTypeProvider deviceType, ILocalizationListener? localizationProvider) =>
        Initialize([settings], deviceType, localizationProvider);

    public void Initialize(List<UiSceneSettingsBase> settings, IDeviceTypeProvider deviceType, ILocalizationListener? localizationProvider) =>
        Initialize(settings, deviceType, localizationProvider, new NavigationStack(this));

    public void Initialize(
        List<UiSceneSettingsBase> settings, IDeviceTypeProvider deviceType, ILocalizationListener? localizationProvider,
        INavigationStack navigationStack) =>
        Initialize(settings, deviceType, localizationProvider, navigationStack, Node.Get<CanvasScalerUtil>(), Node.Get<IBackButtonListener>());

    /// <summary>Initializes the manager. If it was initialized before, all its windows are destroyed.</summary>
    public void Initialize(
        List<UiSceneSettingsBase> settings, IDeviceTypeProvider deviceType, ILocalizationListener? localizationProvider,
        INavigationStack navigationStack, CanvasScalerUtil? canvasScalerUtil, IBackButtonListener? backButtonListener)
    {
        Unload();
        Orientation = ScreenOrientation;
        (_settings, _stack) = (settings, navigationStack);
        (_deviceType, _localizationProvider, _canvasScalerUtil) = (deviceType, localizationProvider, canvasScalerUtil);
        _windowViews.Clear();
        navigationStack.WindowClosed = NotifyClosed;
        if (backButtonListener != null) backButtonListener.BackClick = GoBack;
        IsInitialized = true;
    }
}
