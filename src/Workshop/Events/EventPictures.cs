using System.Globalization;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Events;

/// <summary>Paints the pictures that events' descriptions name.</summary>
/// <remarks>
/// <c>"tree.svg"</c> is beside the event's file, and <c>"levels/shared/tree.svg"</c> among the levels' drawings. Colours for the drawing's variables may follow
/// after a space: <c>"tree.svg crown:#ff9e7a;trunk:#7a5544"</c>. <c>"journey.xml 2"</c> is the second postcard of that scene.
/// </remarks>
/// <param name="artFolder">The folder that contains "events" and "levels".</param>
public sealed class EventPictures(string artFolder)
{
    // The sizes of a postcard, and of the preview over an event's path, on a high-resolution screen.
    private const int PostcardSize = 880, PreviewWidth = 432;

    // A scene contains three square postcards side by side, starting at its left edge.
    private const int Cards = 3, CardSide = 533, CardTop = 200;

    private const string DrawingEnding = ".svg", SceneEnding = ".xml", LevelsFolder = "levels";

    /// <summary>Uses one core only, because the game is running at the same time.</summary>
    internal static readonly ParallelOptions OneCore = new() { MaxDegreeOfParallelism = 1 };

    private static readonly SceneLight Day = new(SKColors.White, new SKColor(0x3b, 0x2f, 0x6b), SKColors.White, SKColors.White, 0, 0, 0);

    public static bool IsPicture(string name) => IsIsland(name) || IsCard(name) || name.Split(' ')[0].EndsWith(DrawingEnding, StringComparison.Ordinal);

    public static bool IsIsland(string name) => name.EndsWith(SceneEnding, StringComparison.Ordinal);

    /// <summary>Returns a picture as PNG, or a postcard as JPEG.</summary>
    public byte[] PaintEncoded(LiveEvent ev, string name)
    {
        using var picture = IsCard(name) ? PaintCard(ev, name, PostcardSize) : Draw(ev, name);
        return Encode(picture, IsCard(name) ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png);
    }

    /// <summary>Paints a small JPEG of a whole level.</summary>
    public static byte[] PaintPreview(LevelSource level)
    {
        var scene = Scene.Read(level.HandDrawn);
        using var painter = new Painter(scene, OneCore);
        using var picture = painter.PaintSmall(Painter.FullArea, PreviewWidth, difference => scene.Differences[difference].Side == 'A');
        return Encode(picture, SKEncodedImageFormat.Jpeg);
    }

    /// <summary>Paints a picture in the size that the trophy cabinet needs.</summary>
    public SKBitmap Paint(LiveEvent ev, string name, int size) => IsCard(name) ? PaintCard(ev, name, size) : Draw(ev, name, size);

    /// <summary>Returns the reason why a picture can't be painted; null if it can.</summary>
    public string? FindFault(LiveEvent ev, string name)
    {
        try
        {
            if (IsIsland(name))
            {
                using var island = OpenIsland(ev, name);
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

    /// <summary>Opens the island of a scene beside the event's file.</summary>
    public static EventIsland OpenIsland(LiveEvent ev, string name)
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
        using var painter = new Painter(scene, OneCore, fineness);
        return painter.Paint(SKRectI.Create((number - 1) * size, (int)(CardTop * fineness), size, size), scene.Puts);
    }

    /// <param name="size">The number of pixels of the longer side; 0 for the drawing's own size.</param>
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

        // The texture format consists of blocks of four by four pixels.
        int Side(float length) => Math.Max(1, (int)MathF.Round(length * scale / 4)) * 4;
    }
}
