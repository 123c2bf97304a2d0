using System.Globalization;
using Twinsight.Game.Pictavo;

namespace Twinsight.Gallery;

/// <summary>A picture of plain shapes that can be put together: fields and sky, then a house, then who lives there.</summary>
internal static class DemoPuzzle
{
    private const int Width = 1000, Height = 1400;

    private static readonly (string Group, Shape[] Shapes)[] Groups =
    [
        ("Group 1", [
            new("M0 150C80 0 300 0 400 90C520 40 640 90 640 200H0Z", 0xFFFFFFFF, 80, 150), new("M130 0A130 130 0 1 1 129 0Z", 0xFFFFC043, 690, 110),
            new("M0 190C300 -40 700 -40 1000 150V520H0Z", 0xFF7CC576, 0, 880), new("M90 0C230 40 250 300 120 420V620H70V420C-40 300 -30 60 90 0Z", 0xFF3E9150, 60, 560),
        ]),
        ("Group 2", [
            new("M0 0H420V360H0Z", 0xFFFFF3E4, 400, 640), new("M260 0L520 220H0Z", 0xFFEE4C2E, 350, 430), new("M0 0H100V210H0Z", 0xFF0D8F81, 560, 790),
            new("M0 0H90V90H0Z", 0xFF5BBCF0, 440, 720), new("M0 0H90V90H0Z", 0xFF8FD3F4, 690, 720),
        ]),
        ("Group 3", [
            new("M60 0A60 60 0 1 1 59 0Z", 0xFFDB2F59, 180, 1120), new("M40 0L80 90H0Z", 0xFF7757DB, 420, 1150), new("M0 60C60 -20 160 -20 220 60C160 140 60 140 0 60Z", 0xFFFC6E4E, 640, 1130),
        ]),
    ];

    /// <summary>Builds it with everything that a picture from a file has.</summary>
    public static Node Build()
    {
        var level = new Node("Demo picture") { Active = false };
        level.Add(new LevelInfo(new BundleInfo { number = 1, date = 2026, artist = "demo", name = "House" }));
        Put(new Node("Background", level), "sky", new Shape($"M0 0H{Width}V{Height}H0Z", 0xFFBFE6F7, 0, 0), 0, false);
        Node lines = new("Lines", level);
        int order = 1;
        foreach (var (name, shapes) in Groups)
        {
            Node line = new("Line " + name, lines), group = new(name, level);
            foreach (var shape in shapes)
            {
                Put(line, "line", shape, order, true);
                var place = Put(group, string.Create(CultureInfo.InvariantCulture, $"{order}_shape"), shape, 100 + order, false);
                place.Add(new PieceInfo(new BundlePiece { number = order, idByTime = "-demo" }));
                order++;
            }
        }
        return level;
    }

    private static Node Put(Node parent, string name, Shape shape, int order, bool isLine)
    {
        var texture = shape.Paint(isLine);
        // A picture's background begins at its foot, and stands around its middle.
        var node = new Node(name, parent)
        {
            Order = order,
            LocalPosition = new Vector2(shape.Left - Shape.Edge + texture.Width / 2f - Width / 2f, Height - (shape.Top - Shape.Edge + texture.Height / 2f)),
        };
        node.Add(new Sprite(texture));
        return node;
    }

    private sealed record Shape(string Path, uint Color, float Left, float Top)
    {
        public const int Edge = 4;

        public Texture Paint(bool isLine)
        {
            using var path = SKPath.ParseSvgPathData(Path) ?? throw new FormatException($"'{Path}' is no path.");
            var box = path.TightBounds;
            using var surface = SKSurface.Create(new SKImageInfo((int)box.Right + 2 * Edge, (int)box.Bottom + 2 * Edge));
            surface.Canvas.Translate(Edge, Edge);
            using var paint = new SKPaint { IsAntialias = true, Color = isLine ? new SKColor(0xFFFFFDF8) : new SKColor(Color) };
            surface.Canvas.DrawPath(path, paint);
            if (isLine)
            {
                (paint.Color, paint.IsStroke, paint.StrokeWidth) = (new SKColor(0xFF9A86A6), true, 6);
                surface.Canvas.DrawPath(path, paint);
            }
            return new Texture(surface.Snapshot()) { PixelsPerUnit = 1 };
        }
    }
}
