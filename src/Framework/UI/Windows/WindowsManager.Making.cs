/*
 * Makes, caches and destroys the manager's windows on demand. A request for a controller is
 * answered from the cache by type; otherwise the settings are searched in order for a blueprint,
 * and the window built from it becomes a child of the manager's node. Window view controllers are
 * their own view, while other controllers get a separate view that is kept in a list of its own.
 * The view types taken from each settings object are recorded, so that removing the settings can
 * unload the controllers that depend on them.
 */
namespace Twinsight.Framework.UI.Windows;

public sealed partial class WindowsManager
{
    private readonly Dictionary<Type, IWindowController> _windowControllers = [];
    /// <summary>
    /// Filled whenever a blueprint is looked up successfully, and read when settings are removed.
    /// </summary>
    private readonly Dictionary<UiSceneSettingsBase, HashSet<Type>> _viewTypesPerSettings = [];
    /// <summary>
    /// Holds only separate views; a window view controller is never entered here.
    /// </summary>
    private readonly List<WindowViewInstance> _windowViews = [];

    public T? GetController<T>() where T : class, IWindowController => GetController(typeof(T)) as T;

    public IWindowController? GetController(Type type)
    {
        if (_windowControllers.TryGetValue(type, out var known)) return known;
        var made = type.IsAssignableTo(typeof(IWindowViewController)) ? MakeViewController(type) : MakeController(type);
        // A failed attempt isn't cached, so the same request can succeed later, for example after
        // settings were added.
        if (made != null) _windowControllers.Add(type, made);
        return made;
    }

    public void UnloadController(IWindowController controller)
    {
        foreach (var (type, known) in _windowControllers)
        {
            if (known != controller) continue;
            // The view is matched by its node, and -1 skips the removal for a window that is its
            // own view. Without the removal, FindView would still offer this view to the next
            // controller.
            int view = controller is IWindowViewController ? -1 : _windowViews.FindIndex(v => v.Instance.Node == controller.GetView());
            if (view >= 0) _windowViews.RemoveAt(view);
            _windowControllers.Remove(type);
            foreach (var types in _viewTypesPerSettings.Values) types.Remove(controller.ViewType);
            // Leaving at once is right because a controller is looked for by instance and the
            // entry has just been removed.
            break;
        }
        // Runs even for a controller that isn't in the cache.
        controller.Unload();
    }

    public T? GetView<T>() where T : AbstractWindowView => GetView(typeof(T)) as T;

    public AbstractWindowView? GetView(Type viewType)
    {
        if (GetWindow(viewType) is not { } blueprint) return null;
        return FindView(viewType, blueprint.Orientation) ?? MakeView(viewType, blueprint, hidden: true);
    }

    public void AddUiSceneSettings(UiSceneSettingsBase sceneSettingsBase)
    {
        // Added at the end, so earlier settings win when several have a blueprint for the same
        // type. The list is the one passed to Initialize, not a copy.
        if (!_settings.Contains(sceneSettingsBase)) _settings.Add(sceneSettingsBase);
    }

    public void RemoveSceneSettings(UiSceneSettingsBase sceneSettingsBase)
    {
        // The settings are gone after this line even if no blueprint of theirs was ever used; only
        // the unloading is skipped then.
        if (!_settings.Remove(sceneSettingsBase) || !_viewTypesPerSettings.Remove(sceneSettingsBase, out var types)) return;
        // The copy is needed because UnloadController removes entries from the dictionary during
        // the loop.
        foreach (var controller in _windowControllers.Values.Where(c => types.Contains(c.ViewType)).ToList())
        {
            _stack?.Unload(controller);
            UnloadController(controller);
        }
    }

    public void Unload()
    {
        _stack?.Unload();
        foreach (var controller in _windowControllers.Values.ToList())
        {
            // Destroys all views of the type, whichever orientation they were made for.
            foreach (var view in _windowViews)
                if (view.Type == controller.ViewType) view.Instance.Node.Destroy();
            _windowViews.RemoveAll(v => v.Type == controller.ViewType);
            controller.Unload();
        }
        _windowControllers.Clear();
        _viewTypesPerSettings.Clear();
    }

    /// <summary>Replaces the blueprint of a class in all settings that contain it. Existing windows don't change. Returns false if there is none.</summary>
    public bool ReplaceBlueprint<T>(Blueprint blueprint, bool isTablet) where T : class => ReplaceIn(s => s.ReplaceBlueprint<T>(blueprint, isTablet));

    /// <inheritdoc cref="ReplaceBlueprint{T}"/>
    public bool ReplaceView<T>(Blueprint blueprint, bool isTablet) where T : class => ReplaceIn(s => s.ReplaceView<T>(blueprint, isTablet));

    /// <inheritdoc cref="ReplaceBlueprint{T}"/>
    public bool ReplaceViewController<T>(Blueprint blueprint, bool isTablet) where T : class => ReplaceIn(s => s.ReplaceViewController<T>(blueprint, isTablet));

    private bool ReplaceIn(Func<UiSceneSettingsBase, bool> replace)
    {
        bool replaced = false;
        // Unlike ||, the |= operator calls replace for every settings object: with results true,
        // false, true, all three are asked and the result is true.
        foreach (var settings in _settings) replaced |= replace(settings);
        return replaced;
    }

    private AbstractWindowViewController? MakeViewController(Type type)
    {
        foreach (var settings in _settings)
        {
            if (settings.GetViewController(type, IsTablet()) is not { } blueprint) continue;
            AddViewType(settings, blueprint);
            var window = blueprint.Create<AbstractWindowViewController>(Node);
            // The view argument is null because the window is its own view.
            window.Init(this, null, _localizationProvider);
            window.Node.Active = false;
            return window;
        }
        Log.Error($"[QuorUI] No blueprint of type: {type.Name}");
        return null;
    }

    private IWindowController? MakeController(Type type)
    {
        // An instance is needed first, since only it can tell its ViewType.
        if (type.IsAbstract || type.GetConstructor(Type.EmptyTypes) == null || Activator.CreateInstance(type) is not IWindowController controller)
        {
            Log.Error($"[QuorUI] IWindowController: {type.Name} hasn't public parameterless constructor");
            return null;
        }
        var viewType = controller.ViewType;
        // Controllers with the same ViewType share a view if one exists for the current
        // orientation.
        if (FindView(viewType, Orientation) is { } known)
        {
            controller.Init(this, known, _localizationProvider);
            return controller;
        }
        if (GetWindow(viewType) is not { } blueprint) return null;
        // The view must be active while the controller is initialized. It is hidden before the next frame is drawn.
        var view = MakeView(viewType, blueprint, hidden: false);
        controller.Init(this, view, _localizationProvider);
        view.SetVisible(false);
        return controller;
    }

    /// <summary>
    /// Compares bits, so one common orientation is enough. GetView passes the blueprint's
    /// orientation: if that includes portrait and landscape, a view made in portrait is also found
    /// in landscape.
    /// </summary>
    private AbstractWindowView? FindView(Type type, QuorScreenOrientation orientation) =>
        _windowViews.Find(v => v.Type == type && (v.Orientation & orientation) != 0)?.Instance;

    private AbstractWindowView MakeView(Type type, Blueprint blueprint, bool hidden)
    {
        var view = blueprint.Create<AbstractWindowView>(Node);
        view.Orientation = blueprint.Orientation;
        view.Init();
        if (hidden) view.SetVisible(false);
        // Records the manager's orientation at this moment, whereas the view itself got the
        // blueprint's.
        _windowViews.Add(new WindowViewInstance(type, view, Orientation));
        return view;
    }

    private Blueprint? GetWindow(Type viewType)
    {
        foreach (var settings in _settings)
        {
            if (settings.GetView(viewType, IsTablet(), Orientation) is not { } blueprint) continue;
            AddViewType(settings, blueprint);
            return blueprint;
        }
        Log.Error($"[QuorUI] No blueprint of type: {viewType.Name} for orientation: {Orientation}");
        return null;
    }

    private void AddViewType(UiSceneSettingsBase settings, Blueprint blueprint)
    {
        if (!_viewTypesPerSettings.TryGetValue(settings, out var types)) _viewTypesPerSettings[settings] = types = [];
        types.Add(blueprint.Type);
    }

    /// <summary>An existing view, with the requested class and the orientation for which it was created.</summary>
    private sealed record WindowViewInstance(Type Type, AbstractWindowView Instance, QuorScreenOrientation Orientation);
}
