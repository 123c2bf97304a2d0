namespace Twinsight.Workshop.Levels;

/// <summary>A painted level: the background that both pictures share, and one sprite for each difference.</summary>
public sealed record PaintedLevel(Scene Scene, Painter Painter, SKBitmap Background, IReadOnlyList<DifferenceSprite> Sprites) : IDisposable
{
    /// <param name="work">Limits the number of cores and can cancel the work; by default, all cores are used.</param>
    /// <param name="fineness">The number of pixels per unit of the canvas.</param>
    public static PaintedLevel Paint(Scene scene, ParallelOptions? work = null, float fineness = 1)
    {
        try
        {
            return PaintOnManyCores(scene, work ?? new ParallelOptions(), fineness);
        }
        catch (AggregateException e) when (e.Flatten().InnerExceptions[0] is InvalidDataException fault)
        {
            throw new InvalidDataException(fault.Message, fault);
        }
    }

    private static PaintedLevel PaintOnManyCores(Scene scene, ParallelOptions work, float fineness)
    {
        var painter = new Painter(scene, work, fineness);
        painter.Preload();
        SKBitmap? background = null;
        var sprites = new DifferenceSprite[scene.Differences.Count];
        Parallel.For(-1, sprites.Length, work, d =>
        {
            if (d < 0)
            {
                background = painter.Paint(painter.Frame, _ => false);
                return;
            }
            var area = painter.DifferenceArea(d);
            // Both are painted as the same area, because the edges of a shape depend slightly on the painted area.
            using var with = painter.Paint(area, i => i == d);
            using var without = painter.Paint(area, _ => false);
            sprites[d] = DifferenceSprite.Cut(scene.Differences[d], area, with, without);
        });
        return new PaintedLevel(scene, painter, background ?? throw new InvalidOperationException("the background was not painted"), sprites);
    }

    /// <summary>Copies the area of a difference from the picture without it.</summary>
    public SKBitmap CopyWithout(DifferenceSprite sprite)
    {
        var box = sprite.Box;
        box.Offset(0, -Painter.Frame.Top);
        using var part = new SKBitmap();
        Background.ExtractSubset(part, box);
        return part.Copy();
    }

    public void Dispose()
    {
        Painter.Dispose();
        Background.Dispose();
        foreach (var sprite in Sprites) sprite.Bitmap.Dispose();
    }

    /// <summary>Creates picture A or B as the player sees it.</summary>
    public SKBitmap CreatePicture(char side)
    {
        var picture = Background.Copy();
        using var canvas = new SKCanvas(picture);
        foreach (var sprite in Sprites)
            if (sprite.Difference.Side == side)
                canvas.DrawBitmap(sprite.Bitmap, sprite.Box.Left, sprite.Box.Top - Painter.Frame.Top, SKSamplingOptions.Default);
        return picture;
    }
}
