using System.Numerics;
using SkiaSharp;
using Twinsight.Engine;

namespace Twinsight.Desktop.Gallery;

/// <summary>The colours, shadows and small helpers with which the engine's own pages are made to look like the game.</summary>
internal static class Look
{
    public static readonly SKColor GroundTop = new(0xFFFFF5E6), GroundBottom = new(0xFFFFDFC8), Lens = new(0x5CFFFFFF);
    public static readonly SKColor FarHill = new(0x8CFFCFAE), NearHill = new(0x80FFBF97);
    public static readonly SKColor Surface = SKColors.White, Inset = new(0xFFFFF7EE), Well = new(0xFFF7E5D5), Track = new(0xFFF3DFCE);
    public static readonly SKColor Divider = new(0xFFF1DFCF), Lip = new(0xFFEBD2BD);
    public static readonly SKColor Ink = new(0xFF3B2A4A), Ink2 = new(0xFF75627E), Ink3 = new(0xFF97849C), Rose = new(0xFFDB2F59);
    public static readonly SKColor CoralText = new(0xFFC23A1D), TealText = new(0xFF0A7468), VioletSoft = new(0xFFEBE4FF);

    public static readonly Shadow[] Low = [new(0, 2, 0, new(0x1AAB7046)), new(0, 8, 22, new(0x1F844E32))];
    public static readonly Shadow[] Middle = [new(0, 12, 30, new(0x336E3E34))];
    public static readonly Shadow[] High = [new(0, 24, 60, new(0x612A1234))];

    /// <summary>A page with the ground, at the size of the mock-ups.</summary>
    public static void Begin(Node page) => page.Add(new Ground());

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
}
