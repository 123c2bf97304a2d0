using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Windows;

/// <summary>Window blueprints that are stored by name only, for downloaded packages that use the program's built-in windows.</summary>
public sealed class UiSceneSettingsLazy : UiSceneSettingsBase
{
    public DeviceBlueprintsLazy Phone { get; init; } = new();

    public DeviceBlueprintsLazy Tablet { get; init; } = new();

    public override Blueprint? GetViewController(Type type, bool isTablet) =>
        GetDeviceBlueprints(isTablet).GetViewController(type) ?? GetDeviceBlueprints(!isTablet).GetViewController(type);

    public override Blueprint? GetBlueprint<T>(bool isTablet) where T : class =>
        GetDeviceBlueprints(isTablet).FindObject<T>() ?? GetDeviceBlueprints(!isTablet).FindObject<T>();

    public override Blueprint? GetView(Type type, bool isTablet, QuorScreenOrientation orientation) =>
        GetDeviceBlueprints(isTablet).GetView(type) ?? GetDeviceBlueprints(!isTablet).GetView(type);

    public override bool ReplaceBlueprint<T>(Blueprint blueprint, bool isTablet) where T : class =>
        Replace(GetDeviceBlueprints(isTablet).Objects, blueprint.Type, blueprint);

    public override bool ReplaceViewController<T>(Blueprint blueprint, bool isTablet) where T : class =>
        Replace(GetDeviceBlueprints(isTablet).ViewControllers, typeof(T), blueprint);

    public override bool ReplaceView<T>(Blueprint blueprint, bool isTablet) where T : class =>
        Replace(GetDeviceBlueprints(isTablet).Views, typeof(T), blueprint);

    public override IEnumerable<Blueprint> GetAllVc(bool isTablet) => GetDeviceBlueprints(isTablet).GetAllVc();

    public override IEnumerable<Blueprint> GetAllView(bool isTablet) => GetDeviceBlueprints(isTablet).GetAllViews();

    public override IEnumerable<Blueprint> GetAllBlueprints(bool isTablet) => GetDeviceBlueprints(isTablet).GetAllObjects();

    /// <summary>Adds all blueprints of other settings after the existing ones.</summary>
    public void CopyFrom(UiSceneSettingsBase? uiSceneSettings)
    {
        if (uiSceneSettings == null) return;
        Phone.CopyFrom(uiSceneSettings, isTablet: false);
        Tablet.CopyFrom(uiSceneSettings, isTablet: true);
    }

    private static bool Replace(List<ViewData> list, Type type, Blueprint blueprint)
    {
        int index = DeviceBlueprintsLazy.FindIndex(list, type);
        if (index >= 0) list[index] = list[index] with { View = blueprint };
        return index >= 0;
    }

    private DeviceBlueprintsLazy GetDeviceBlueprints(bool isTablet) => isTablet ? Tablet : Phone;
}

/// <summary>Combines several settings; the first one that has a blueprint provides it.</summary>
public sealed class UiSceneSettingsAggregate(params IReadOnlyList<UiSceneSettingsBase> settings) : UiSceneSettingsBase
{
    public override Blueprint? GetViewController(Type type, bool isTablet) => First(s => s.GetViewController(type, isTablet));

    public override Blueprint? GetBlueprint<T>(bool isTablet) where T : class => First(s => s.GetBlueprint<T>(isTablet));

    public override Blueprint? GetView(Type type, bool isTablet, QuorScreenOrientation orientation) => First(s => s.GetView(type, isTablet, orientation));

    public override bool ReplaceBlueprint<T>(Blueprint blueprint, bool isTablet) where T : class =>
        settings.Any(s => s.ReplaceBlueprint<T>(blueprint, isTablet));

    public override bool ReplaceViewController<T>(Blueprint blueprint, bool isTablet) where T : class =>
        settings.Any(s => s.ReplaceViewController<T>(blueprint, isTablet));

    public override bool ReplaceView<T>(Blueprint blueprint, bool isTablet) where T : class => settings.Any(s => s.ReplaceView<T>(blueprint, isTablet));

    public override IEnumerable<Blueprint> GetAllVc(bool isTablet) => settings.SelectMany(s => s.GetAllVc(isTablet));

    public override IEnumerable<Blueprint> GetAllView(bool isTablet) => settings.SelectMany(s => s.GetAllView(isTablet));

    public override IEnumerable<Blueprint> GetAllBlueprints(bool isTablet) => settings.SelectMany(s => s.GetAllBlueprints(isTablet));

    private Blueprint? First(Func<UiSceneSettingsBase, Blueprint?> ask)
    {
        foreach (var member in settings)
            if (ask(member) is { } found) return found;
        return null;
    }
}

/// <summary>The blueprints for one kind of device, stored as resource names.</summary>
public sealed class DeviceBlueprintsLazy
{
    public List<ViewData> Views { get; init; } = [];

    public List<ViewData> ViewControllers { get; init; } = [];

    public List<ViewData> Objects { get; init; } = [];

    /// <summary>Returns the index of the first entry that fits a class, or -1.</summary>
    public static int FindIndex(List<ViewData> list, Type type) => list.FindIndex(d => d.IsSuitable(type));

    public Blueprint? GetView(Type type) => Find(Views, type);

    public Blueprint? GetViewController(Type type) => Find(ViewControllers, type);

    /// <summary>Returns the blueprint of a class; null also if the resource creates another class.</summary>
    public Blueprint? FindObject<T>() => Find(Objects, typeof(T)) is { } found && found.Type.IsAssignableTo(typeof(T)) ? found : null;

    public IEnumerable<Blueprint> GetAllVc() => All(ViewControllers);

    public IEnumerable<Blueprint> GetAllViews() => All(Views);

    public IEnumerable<Blueprint> GetAllObjects() => All(Objects);

    /// <summary>Updates the stored class names after blueprints were replaced.</summary>
    public void CollectData()
    {
        foreach (var list in (ReadOnlySpan<List<ViewData>>)[Views, ViewControllers, Objects])
            for (int i = 0; i < list.Count; i++)
                if (list[i].View is { } blueprint) list[i] = list[i].SetObject(blueprint);
    }

    public void Clear()
    {
        Views.Clear();
        ViewControllers.Clear();
        Objects.Clear();
    }

    internal void CopyFrom(UiSceneSettingsBase settings, bool isTablet)
    {
        Views.AddRange(settings.GetAllView(isTablet).Select(ViewData.Of));
        ViewControllers.AddRange(settings.GetAllVc(isTablet).Select(ViewData.Of));
        Objects.AddRange(settings.GetAllBlueprints(isTablet).Select(ViewData.Of));
    }

    private static IEnumerable<Blueprint> All(List<ViewData> list) => list.Select(d => d.View).OfType<Blueprint>();

    private static Blueprint? Find(List<ViewData> list, Type type) => FindIndex(list, type) is >= 0 and var index ? list[index].View : null;
}

/// <summary>A blueprint among the program's resources, which is loaded when first needed.</summary>
/// <param name="Object">The resource's path.</param>
/// <param name="TypeStr">The full name of the class that the blueprint creates.</param>
public sealed record ViewData(string Object, string TypeStr)
{
    private readonly Blueprint? _view;

    /// <summary>The named blueprint. Setting another one replaces it but keeps the names.</summary>
    [JsonIgnore]
    public Blueprint? View
    {
        get => _view ?? (Object.Length == 0 ? null : App.Current.Resources.Load<Blueprint>(Object));
        init => _view = value;
    }

    private bool IsSet => _view != null || Object.Length > 0;

    /// <summary>Creates an entry for a blueprint that is already loaded.</summary>
    public static ViewData Of(Blueprint blueprint) => new ViewData("", "").SetObject(blueprint);

    /// <summary>Returns the entry with another blueprint and the name of its class.</summary>
    public ViewData SetObject(Blueprint blueprint) => this with { View = blueprint, TypeStr = blueprint.Type.FullName ?? "" };

    /// <summary>Whether the blueprint creates the given class or one of its base classes.</summary>
    public bool IsSuitable(Type type)
    {
        if (!IsSet || TypeStr.Length == 0) return false;
        for (var known = type; known != null; known = known.BaseType)
            if (known.FullName == TypeStr) return true;
        return false;
    }
}
