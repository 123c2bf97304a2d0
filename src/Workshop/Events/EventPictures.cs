using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Events;

/// <summary>Paints the pictures that events name.</summary>
/// <remarks>
/// <c>"tree.svg"</c> lies beside the event's file and <c>"levels/shared/tree.svg"</c> among the drawings of the levels; colours for its
/// variables may follow after a space: <c>"tree.svg crown:#ff9e7a;trunk:#7a5544"</c>. <c>"beach-evening.jpg"</c> is the square of that level.
/// </remarks>
/// <param name="artFolder">Has the folders "events" and "levels".</param>
public sealed class EventPictures(string artFolder)
{
    // As large as a card is on a fine screen.
    private const int PostcardSize = 880;

    // The same for the bubble over a path.
    private const int PreviewWidth = 432;

    private const string DrawingEnding = ".svg", LevelEnding = ".jpg", IslandEnding = ".xml", LevelsFolder = "levels";

    private static readonly SceneLight Day = new(SKColors.White, new SKColor(0x3b, 0x2f, 0x6b), SKColors.White, SKColors.White, 0, 0, 0);

    public static bool IsPicture(string name) => IsLevel(name) || IsIsland(name) || name.Split(' ')[0].EndsWith(DrawingEnding, StringComparison.Ordinal);

    public static bool IsIsland(string name) => name.EndsWith(IslandEnding, StringComparison.Ordinal);

    /// <summary>A PNG, or the JPEG of a level.</summary>
    public byte[] Read(LiveEvent ev, string name)
    {
        using var picture = IsLevel(name) ? PaintLevel(name, PostcardSize) : Draw(ev, name);
        return Encode(picture, IsLevel(name) ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png);
    }

    /// <summary>A small JPEG of all that a level shows.</summary>
    public static byte[] PaintPreview(LevelSource level)
    {
        using var picture = PaintLevel(level.Drawn, static _ => Painter.Full, PreviewWidth);
        return Encode(picture, SKEncodedImageFormat.Jpeg);
    }

    /// <summary>The picture with as many pixels as the trophy cabinet wants.</summary>
    public SKBitmap Paint(LiveEvent ev, string name, int size) => IsLevel(name) ? PaintLevel(name, size) : Draw(ev, name, size);

    /// <summary>Why a picture can't be painted; null when it can.</summary>
    public string? FaultOf(LiveEvent ev, string name)
    {
        try
        {
            // A level's own picture is checked with the level.
            if (IsLevel(name)) LevelOf(name);
            else if (IsIsland(name)) IslandOf(ev, name).Describe(name);
            else Draw(ev, name).Dispose();
            return null;
        }
        catch (Exception e) when (e is InvalidDataException or System.Xml.XmlException)
        {
            return e.Message;
        }
    }

    /// <summary>The island that a scene beside the event's file shows.</summary>
    public static EventIsland IslandOf(LiveEvent ev, string name)
    {
        string file = Path.Combine(ev.Folder, name);
        return File.Exists(file) ? new EventIsland(file) : throw new InvalidDataException($"there is no scene '{name}'");
    }

    private static bool IsLevel(string name) => name.EndsWith(LevelEnding, StringComparison.Ordinal);

    private static byte[] Encode(SKBitmap picture, SKEncodedImageFormat format)
    {
        using var data = picture.Encode(format, 90);
        return data.ToArray();
    }

    private SKBitmap PaintLevel(string name, int size) => PaintLevel(LevelOf(name), static scene => scene.Preview, size);

    private static SKBitmap PaintLevel(LevelSource level, Func<Scene, SKRectI> area, int width)
    {
        var scene = Scene.Read(level);
        // The game runs beside it.
        using var painter = new Painter(scene, new ParallelOptions { MaxDegreeOfParallelism = 2 });
        painter.Preload();
        return painter.PaintSmall(area(scene), width, difference => scene.Differences[difference].Side == 'A');
    }

    /// <param name="size">How many pixels the longer side has; 0 for as many as the drawing says.</param>
    private SKBitmap Draw(LiveEvent ev, string name, int size = 0)
    {
        string[] parts = name.Split(' ', 2);
        string file = Path.Combine(parts[0].StartsWith(LevelsFolder + "/", StringComparison.Ordinal) ? artFolder : ev.Folder, parts[0]);
        if (!File.Exists(file)) throw new InvalidDataException($"there is no drawing '{parts[0]}'");
        using var drawing = new Drawing(Colours.Apply(File.ReadAllText(file), Colours.ParseList(parts.ElementAtOrDefault(1)), Day, haze: 0, lit: 1));
        float scale = size == 0 ? 1 : size / Math.Max(drawing.Box.Width, drawing.Box.Height);
        var picture = new SKBitmap(Side(drawing.Box.Width), Side(drawing.Box.Height));
        using var canvas = new SKCanvas(picture);
        canvas.Clear();
        canvas.Scale(picture.Width / drawing.Box.Width, picture.Height / drawing.Box.Height);
        canvas.Translate(-drawing.Box.Left, -drawing.Box.Top);
        drawing.Paint(canvas);
        return picture;

        // Packed pixels come in squares of four.
        int Side(float length) => Math.Max(1, (int)MathF.Round(length * scale / 4)) * 4;
    }

    private LevelSource LevelOf(string name) => LevelSource.Parse(name[..^LevelEnding.Length], Path.Combine(artFolder, LevelsFolder))
        ?? throw new InvalidDataException($"there is no level for the picture '{name}'");
}
