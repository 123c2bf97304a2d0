using System.Globalization;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Events;

/// <summary>Paints the pictures that events name.</summary>
/// <remarks>
/// <c>"tree.svg"</c> lies beside the event's file and <c>"levels/shared/tree.svg"</c> among the drawings of the levels; colours for its
/// variables may follow after a space: <c>"tree.svg crown:#ff9e7a;trunk:#7a5544"</c>. <c>"journey.xml 2"</c> is the second postcard of that scene.
/// </remarks>
/// <param name="artFolder">Has the folders "events" and "levels".</param>
public sealed class EventPictures(string artFolder)
{
    // As large as a postcard, and the bubble over a path, are on a fine screen.
    private const int PostcardSize = 880, PreviewWidth = 432;

    // A scene has three postcards: squares side by side, from its left edge.
    private const int Cards = 3, CardSide = 533, CardTop = 200;

    private const string DrawingEnding = ".svg", SceneEnding = ".xml", LevelsFolder = "levels";

    /// <summary>One core, because the game runs beside it.</summary>
    internal static readonly ParallelOptions Work = new() { MaxDegreeOfParallelism = 1 };

    private static readonly SceneLight Day = new(SKColors.White, new SKColor(0x3b, 0x2f, 0x6b), SKColors.White, SKColors.White, 0, 0, 0);

    public static bool IsPicture(string name) => IsIsland(name) || IsCard(name) || name.Split(' ')[0].EndsWith(DrawingEnding, StringComparison.Ordinal);

    public static bool IsIsland(string name) => name.EndsWith(SceneEnding, StringComparison.Ordinal);

    /// <summary>A PNG, or the JPEG of a postcard.</summary>
    public byte[] Read(LiveEvent ev, string name)
    {
        using var picture = IsCard(name) ? PaintCard(ev, name, PostcardSize) : Draw(ev, name);
        return Encode(picture, IsCard(name) ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png);
    }

    /// <summary>A small JPEG of all that a level shows.</summary>
    public static byte[] PaintPreview(LevelSource level)
    {
        var scene = Scene.Read(level.Drawn);
        using var painter = new Painter(scene, Work);
        using var picture = painter.PaintSmall(Painter.Full, PreviewWidth, difference => scene.Differences[difference].Side == 'A');
        return Encode(picture, SKEncodedImageFormat.Jpeg);
    }

    /// <summary>The picture with as many pixels as the trophy cabinet wants.</summary>
    public SKBitmap Paint(LiveEvent ev, string name, int size) => IsCard(name) ? PaintCard(ev, name, size) : Draw(ev, name, size);

    /// <summary>Why a picture can't be painted; null when it can.</summary>
    public string? FaultOf(LiveEvent ev, string name)
    {
        try
        {
            if (IsIsland(name))
            {
                using var island = IslandOf(ev, name);
                island.Describe(name);
            }
            else if (IsCard(name)) PaintCard(ev, name, 8).Dispose();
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

    private static bool IsCard(string name) => name.Split(' ') is [var scene, _] && IsIsland(scene);

    private static byte[] Encode(SKBitmap picture, SKEncodedImageFormat format)
    {
        using var data = picture.Encode(format, 90);
        return data.ToArray();
    }

    private static SKBitmap PaintCard(LiveEvent ev, string name, int size)
    {
        string[] parts = name.Split(' ');
        string file = Path.Combine(ev.Folder, parts[0]);
        if (!File.Exists(file) || !int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out int number) || number is < 1 or > Cards)
            throw new InvalidDataException($"there is no postcard '{name}'");
        var scene = Scene.Read(new LevelSource(Path.GetFileNameWithoutExtension(file), file, ""));
        float fineness = (float)size / CardSide;
        using var painter = new Painter(scene, Work, fineness);
        return painter.Paint(SKRectI.Create((number - 1) * size, (int)(CardTop * fineness), size, size), scene.Puts);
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
}
