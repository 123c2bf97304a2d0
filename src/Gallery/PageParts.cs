namespace Twinsight.Gallery;

/// <summary>What many pages of the gallery are put together from.</summary>
public static class PageParts
{
    /// <summary>Chooses the theme, for everything that is shown now or later.</summary>
    public static void UseTheme(bool isDark)
    {
        if (ThemeManager.Instance == null) new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());
        ThemeManager.ThemeStatic = isDark ? 1 : 0;
    }

    /// <summary>Gives a page the ground that every screen has, without those who would sit where its things lie.</summary>
    public static void Begin(Node page) => page.Add(new Ground { Watchers = Watchers.Nobody });

    /// <summary>A page's middle, as large as a tablet's smallest canvas, for what has no other form. It shrinks where there is less room.</summary>
    public static Node Body(Node page) => new("Body", page) { Size = new(1024, 768), Scale = new(Math.Min(1, page.Width / 1024)) };

    /// <summary>A node placed by its upper left corner, with a graphic on it.</summary>
    public static Node Put(Node parent, Graphic graphic, float left, float top, float width, float height)
    {
        var node = new Node(graphic.GetType().Name, parent).At(left, top, width, height);
        node.Add(graphic);
        return node;
    }

    /// <summary>Shows what a player sees of a window of the game; the page tells the view what its controller would.</summary>
    public static T PutWindow<T>(Node page, Func<Node, T> build) where T : Component
    {
        page.Need<WindowsManager>();
        var window = new Node(typeof(T).Name, page).Stretch();
        return window.Add(build(window));
    }

    public static void Heading(Node page, string text, float left, float top) =>
        Labels.Put(page, TypeStyle.H3.In(Tone.Ink2), Words.Plain(text)).At(left, top);

    /// <summary>A small line of text in the middle of a width.</summary>
    public static void Note(Node page, string text, float left, float top, float width) =>
        Labels.Caption(page, Words.Plain(text)).At(left, top, width).Align = new TextAlign(TextAcross.Centre);
}
