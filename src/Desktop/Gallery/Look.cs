using System.Numerics;
using SkiaSharp;
using Twinsight.Engine;
using Twinsight.Framework.Core;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Desktop.Gallery;

/// <summary>The colours, shadows and small helpers with which the engine's own pages are made to look like the game.</summary>
internal static class Look
{
    /// <summary>Which of the two themes the pages that are built from now on have.</summary>
    public static bool IsDark
    {
        get => ThemeManager.ThemeStatic == 1;
        set
        {
            if (ThemeManager.Instance == null) new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());
            ThemeManager.ThemeStatic = value ? 1 : 0;
        }
    }

    public static Shadow[] Low => [new(0, 2, 0, Tones.ShadowEdge), new(0, 8, 22, Tones.ShadowLow)];
    public static Shadow[] Middle => [new(0, 12, 30, Tones.ShadowMiddle)];
    public static Shadow[] High => [new(0, 24, 60, Tones.ShadowHigh)];

    /// <summary>Gives a page the ground that every screen has.</summary>
    public static void Begin(Node page) => page.Add(new Ground());

    /// <summary>A page's middle, as large as the smallest canvas, for what does not grow with the window.</summary>
    public static Node Body(Node page) => new("Body", page) { Size = new(1024, 768) };

    /// <summary>A node placed by its upper left corner, with a graphic on it.</summary>
    public static Node Put(Node parent, Graphic graphic, float left, float top, float width, float height)
    {
        var node = new Node(graphic.GetType().Name, parent).At(left, top, width, height);
        node.Add(graphic);
        return node;
    }

    public static void Heading(Node page, string text, float left, float top) =>
        Put(page, new Text(text, 18, 800, Tones.Ink2) { Wraps = false }, left, top, 400, 24);

    public static void Note(Node page, string text, float left, float top, float width) =>
        Put(page, new Text(text, 12, 700, Tones.Ink2) { Wraps = false, Align = new(TextAcross.Centre) }, left, top, width, 16);

    public static Plate Button(uint top, uint face, uint lip, float light = 1) => new()
    {
        Radius = Plate.Pill,
        Fill = new Gradient(new SKColor(0xFF000000 | top), new SKColor(0xFF000000 | face)),
        Lip = new(4, new SKColor(0xFF000000 | lip)),
        TopLine = new(2, SKColors.White.WithAlpha(71)),
        Shadows = [new(0, 10, 20, new SKColor(0xFF000000 | lip).WithAlpha(71))],
        Light = light,
    };
}
