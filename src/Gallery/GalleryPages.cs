using System.Reflection;

namespace Twinsight.Gallery;

/// <summary>Makes a method a page of the gallery: it fills a node that is as large as the canvas, and may add steps to try.</summary>
/// <param name="name">Lower case with dashes, as it is typed after <c>--shot</c>.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class GalleryPageAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>Whether the whole page is turned around for Arabic.</summary>
    public bool IsMirrored { get; init; } = true;

    /// <summary>Whether players see it like this: a window, a popup or another page of the game, and not elements by themselves.</summary>
    public bool IsScreen { get; init; } = true;

    /// <summary>Seconds until there is most to see, when all screens are photographed.</summary>
    public double Rest { get; init; } = 3;
}

/// <summary>One page of the gallery: shows an element or a screen by itself, with made-up data.</summary>
public sealed record GalleryPage(string Name, bool IsMirrored, bool IsScreen, double Rest, Action<Node, PageSteps> Build);

/// <summary>All pages by name: every static method with <see cref="GalleryPageAttribute"/> in the program's own assemblies.</summary>
public static class GalleryPages
{
    public static readonly IReadOnlyList<GalleryPage> All =
    [
        .. Directory.GetFiles(AppContext.BaseDirectory, "Twinsight*.dll")
            .SelectMany(file => Assembly.Load(Path.GetFileNameWithoutExtension(file)).GetTypes())
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly))
            .Select(method => (Method: method, Page: method.GetCustomAttribute<GalleryPageAttribute>()))
            .Where(found => found.Page != null)
            // just asked for
            .Select(found => new GalleryPage(found.Page!.Name, found.Page.IsMirrored, found.Page.IsScreen, found.Page.Rest, BuilderOf(found.Method)))
            .OrderBy(page => page.Name, StringComparer.Ordinal),
    ];

    /// <summary>The page with this name; null when there is none.</summary>
    public static GalleryPage? Find(string name) => All.FirstOrDefault(page => page.Name == name);

    private static Action<Node, PageSteps> BuilderOf(MethodInfo method)
    {
        if (method.GetParameters().Length == 2) return method.CreateDelegate<Action<Node, PageSteps>>();
        var build = method.CreateDelegate<Action<Node>>();
        return (page, _) => build(page);
    }
}
