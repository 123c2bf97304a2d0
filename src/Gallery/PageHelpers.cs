namespace Twinsight.Gallery;

/// <summary>Helpers that many of the gallery's pages use.</summary>
public static class PageHelpers
{
    /// <summary>Sets the theme of everything on the screen and everything built later.</summary>
    public static void UseTheme(bool isDark)
    {
        if (ThemeManager.Instance == null) new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());
        ThemeManager.ThemeStatic = isDark ? 1 : 0;
    }

    /// <summary>Adds the usual background of the game's screens, without its animals, which could cover the page's elements.</summary>
    public static void AddBackground(Node page) => page.Add(new ScreenBackground { Animals = LandscapeAnimals.None });

    /// <summary>Adds a centred area of 1024 × 768, a tablet's smallest canvas. It is scaled down on narrower pages.</summary>
    public static Node Body(Node page) => new("Body", page) { Size = new(1024, 768), Scale = new(Math.Min(1, page.Width / 1024)) };

    /// <summary>Adds a node with a graphic, placed by its upper left corner.</summary>
    public static Node Put(Node parent, Graphic graphic, float left, float top, float width, float height)
    {
        var node = new Node(graphic.GetType().Name, parent).At(left, top, width, height);
        node.Add(graphic);
        return node;
    }

    /// <summary>Adds a window of the game without its controller; the page fills in the data instead.</summary>
    public static T PutWindow<T>(Node page, Func<Node, T> build) where T : Component
    {
        page.GetOrAdd<WindowsManager>();
        var window = new Node(typeof(T).Name, page).Stretch();
        return window.Add(build(window));
    }

    public static void Heading(Node page, string text, float left, float top) =>
        Labels.Put(page, TypeStyle.H3.In(Tone.Ink2), Words.Plain(text)).At(left, top);

    /// <summary>Adds a small line of text, centred in the given width.</summary>
    public static void Note(Node page, string text, float left, float top, float width) =>
        Labels.Caption(page, Words.Plain(text)).At(left, top, width).Align = new TextAlign(HorizontalAlign.Centre);
}
