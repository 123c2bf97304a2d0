namespace Twinsight.Framework.UI.Windows;

/// <summary>The blueprints for one kind of device, by the names of resources.</summary>
public sealed class DeviceBlueprintsLazy
{
    public List<ViewData> Views { get; init; } = [];

    public List<ViewData> ViewControllers { get; init; } = [];

    public List<ViewData> Objects { get; init; } = [];

    /// <summary>The first entry that can stand for a class, or -1.</summary>
    public static int FindIndex(List<ViewData> list, Type type) => list.FindIndex(d => d.IsSuitable(type));

    public Blueprint? GetView(Type type) => Find(Views, type);

    public Blueprint? GetViewController(Type type) => Find(ViewControllers, type);

    /// <summary>Null also when the resource turns out to make something else.</summary>
    public Blueprint? FindObject<T>() => Find(Objects, typeof(T)) is { } found && found.Type.IsAssignableTo(typeof(T)) ? found : null;

    public IEnumerable<Blueprint> GetAllVc() => All(ViewControllers);

    public IEnumerable<Blueprint> GetAllViews() => All(Views);

    public IEnumerable<Blueprint> GetAllObjects() => All(Objects);

    /// <summary>Brings the names of the classes up to date after blueprints were replaced.</summary>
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
