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

    private static Blueprint? Find(List<ViewData> list, Type type) => FindIndex(list, type) is >= 0 and var index ? list[index].View : null;
}
