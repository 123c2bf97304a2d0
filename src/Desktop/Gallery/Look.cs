using System.Numerics;
using SkiaSharp;
using Twinsight.Engine;

namespace Twinsight.Desktop.Gallery;

/// <summary>The colours, shadows and small helpers with which the engine's own pages are made to look like the game.</summary>
internal static class Look
{
    /// <summary>Which of the two themes the pages that are built from now on have.</summary>
    public static bool IsDark { get; set; }

    public static SKColor GroundTop => Pick(0xFFFFF5E6, 0xFF2A1D49);
    public static SKColor GroundBottom => Pick(0xFFFFDFC8, 0xFF1B1232);
    public static SKColor Lens => Pick(0x5CFFFFFF, 0x1A7A5CC0);
    public static SKColor FarHill => Pick(0x8CFFCFAE, 0x8C35265C);
    public static SKColor NearHill => Pick(0x80FFBF97, 0x803E2D6A);
    public static SKColor Surface => Pick(0xFFFFFFFF, 0xFF44336C);
    public static SKColor Inset => Pick(0xFFFFF7EE, 0xFF3A2B5E);
    public static SKColor Well => Pick(0xFFF7E5D5, 0xFF2C1F4A);
    public static SKColor Track => Pick(0xFFF3DFCE, 0xFF5A4788);
    public static SKColor Divider => Pick(0xFFF1DFCF, 0xFF58448A);
    public static SKColor Lip => Pick(0xFFEBD2BD, 0xFF2A1D47);
    public static SKColor Ink => Pick(0xFF3B2A4A, 0xFFFFF3E4);
    public static SKColor Ink2 => Pick(0xFF75627E, 0xFFC6B7DC);
    public static SKColor Ink3 => Pick(0xFF97849C, 0xFF9C8CBA);
    public static SKColor Rose => Pick(0xFFDB2F59, 0xFFE8436B);
    public static SKColor CoralText => Pick(0xFFC23A1D, 0xFFFF8A6C);
    public static SKColor TealText => Pick(0xFF0A7468, 0xFF62DFCE);
    public static SKColor TealSoft => Pick(0xFFD9F3EE, 0xFF1F5560);
    public static SKColor VioletSoft => Pick(0xFFEBE4FF, 0xFF5A46A0);

    public static Shadow[] Low => IsDark ? [new(0, 8, 22, new(0x59080316))] : [new(0, 2, 0, new(0x1AAB7046)), new(0, 8, 22, new(0x1F844E32))];
    public static Shadow[] Middle => [new(0, 12, 30, Pick(0x336E3E34, 0x80080316))];
    public static Shadow[] High => [new(0, 24, 60, Pick(0x612A1234, 0xA6080316))];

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
        Put(page, new Text(text, 18, 800, Ink2) { Wraps = false }, left, top, 400, 24);

    public static void Note(Node page, string text, float left, float top, float width) =>
        Put(page, new Text(text, 12, 700, Ink2) { Wraps = false, Align = new(TextAcross.Centre) }, left, top, width, 16);

    public static Plate Button(uint top, uint face, uint lip, float light = 1) => new()
    {
        Radius = Plate.Pill,
        Fill = new Gradient(new SKColor(0xFF000000 | top), new SKColor(0xFF000000 | face)),
        Lip = new(4, new SKColor(0xFF000000 | lip)),
        TopLine = new(2, SKColors.White.WithAlpha(71)),
        Shadows = [new(0, 10, 20, new SKColor(0xFF000000 | lip).WithAlpha(71))],
        Light = light,
    };

    private static SKColor Pick(uint light, uint dark) => new(IsDark ? dark : light);
}
