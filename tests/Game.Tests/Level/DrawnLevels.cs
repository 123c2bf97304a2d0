/*
 * Turns level sources into the layouts that the tests play. A level is read as a scene, each of
 * its differences is painted alone and compared with the picture without differences, and the box
 * around the changed pixels becomes a slot. One Read does this for all levels in parallel, the
 * other for a single named level.
 */
using System.Collections.Concurrent;
using Twinsight.Workshop.Levels;

namespace Twinsight.Game.Tests;

/// <summary>Reads the layouts of the hand-drawn levels.</summary>
internal static class DrawnLevels
{
    // Painting at half the size takes only seconds for all levels and is exact to a few pixels.
    private const int Smaller = 2;

    // Smaller colour differences come from rounding.
    private const int Visible = 10;

    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "levels");

    public static SortedDictionary<string, PsdLevel> Read()
    {
        // Several threads add layouts at once, so they are gathered in a concurrent dictionary;
        // the sorted copy gives callers a stable order by name.
        var layouts = new ConcurrentDictionary<string, PsdLevel>();
        Parallel.ForEach(LevelSource.All(Folder), source => layouts[source.Name] = Layout(source));
        return new SortedDictionary<string, PsdLevel>(layouts);
    }

    public static PsdLevel Read(string name) => Layout(LevelSource.Parse(name, Folder) ?? throw new ArgumentException($"No level '{name}' was drawn."));

    private static PsdLevel Layout(LevelSource source)
    {
        var scene = Workshop.Levels.Scene.Read(source);
        var painter = new Painter(scene);
        // Without pieces the layout has no differences yet, only what LevelStage puts in, and the
        // loop adds one slot per difference.
        var layout = LevelStage.Layout();
        for (int i = 0; i < scene.Differences.Count; i++)
        {
            var box = BoxOf(painter, i);
            // A slot's x and y are the centre of its box, not a corner. A side other than 'A' goes
            // to picture B.
            layout.skins.slots.Add(new Slot
            {
                name = scene.Differences[i].Name, layer = scene.Differences[i].Side == 'A' ? Layers.AMiddle : Layers.BMiddle,
                x = box.MidX, y = box.MidY, width = box.Width, height = box.Height,
            });
        }
        return layout;
    }

    /// <summary>Returns the area in which a difference changes the picture.</summary>
    private static SKRectI BoxOf(Painter painter, int difference)
    {
        var area = painter.DifferenceArea(difference);
        int size = Math.Max(area.Width, area.Height);
        // PaintSmall takes a single size, so the area is widened to a square around its longer
        // side.
        var square = SKRectI.Create(area.Left, area.Top, size, size);
        using SKBitmap with = painter.PaintSmall(square, size / Smaller, d => d == difference),
            without = painter.PaintSmall(square, size / Smaller, static _ => false);
        SKColor[] a = with.Pixels, b = without.Pixels;
        // The empty box means that no pixel has differed yet. The first one replaces it, as a
        // union with it would stretch the box to the point 0, 0.
        var box = SKRectI.Empty;
        for (int i = 0; i < a.Length; i++)
        {
            // The three channels are summed: differences of 3, 3 and 3 make 9 and are ignored,
            // while 4, 3 and 3 make 10 and count.
            if (Math.Abs(a[i].Red - b[i].Red) + Math.Abs(a[i].Green - b[i].Green) + Math.Abs(a[i].Blue - b[i].Blue) < Visible) continue;
            // Turns the index back into full-size coordinates. In a painting 100 pixels wide,
            // index 205 is column 5 of row 2, so the pixel covers 2 by 2 units from Left + 10, Top
            // + 4.
            var pixel = SKRectI.Create(area.Left + i % with.Width * Smaller, area.Top + i / with.Width * Smaller, Smaller, Smaller);
            box = box.IsEmpty ? pixel : SKRectI.Union(box, pixel);
        }
        return box;
    }
}
