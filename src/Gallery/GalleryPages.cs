using System.Reflection;

namespace Twinsight.Gallery;

/// <summary>Marks a static method as a page of the gallery. The method fills a node as large as the canvas, and may add steps to try.</summary>
/// <param name="name">The page's name in lower case with dashes, as typed after <c>--shot</c>.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class GalleryPageAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>Whether the whole page is mirrored for Arabic.</summary>
    public bool IsMirrored { get; init; } = true;

    /// <summary>Whether players see the page like this in the game: a window, a popup or another screen, not single elements.</summary>
    public bool IsScreen { get; init; } = true;

    /// <summary>Seconds to wait before the page is photographed, so that its animations have played.</summary>
    public double Rest { get; init; } = 3;
}

/// <summary>A page of the gallery, which shows an element or a screen with made-up data.</summary>
public sealed record GalleryPage(string Name, bool IsMirrored, bool IsScreen, double Rest, Action<Node, PageSteps> Build);

/// <summary>All pages, sorted by name: every static method with <see cref="GalleryPageAttribute"/> in the program's own assemblies.</summary>
public static class GalleryPages
{
    public static readonly IReadOnlyList<GalleryPage> All =
    [
        .. Directory.GetFiles(AppContext.BaseDirectory, "Twinsight*.dll")
            .SelectMany(file => Assembly.Load(Path.GetFileNameWithoutExtension(file)).GetTypes())
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly))
            .Select(method => (Method: method, Page: method.GetCustomAttribute<GalleryPageAttribute>()))
            .Where(found => found.Page != null)
            // The filter above has removed all methods without the attribute.
            .Select(found => new GalleryPage(found.Page!.Name, found.Page.IsMirrored, found.Page.IsScreen, found.Page.Rest, BuilderOf(found.Method)))
            .OrderBy(page => page.Name, StringComparer.Ordinal),
    ];

    /// <summary>Returns the page with this name, or null.</summary>
    public static GalleryPage? Find(string name) => All.FirstOrDefault(page => page.Name == name);

    private static Action<Node, PageSteps> BuilderOf(MethodInfo method)
    {
        if (method.GetParameters().Length == 2) return method.CreateDelegate<Action<Node, PageSteps>>();
        var build = method.CreateDelegate<Action<Node>>();
        return (page, _) => build(page);
    }
}
