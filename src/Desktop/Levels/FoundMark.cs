using System.Numerics;
using SkiaSharp;
using Twinsight.Engine;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Desktop.Levels;

/// <summary>The ring around a difference that was found, in the pixels of the level's picture.</summary>
internal sealed class FoundMark : Drawing
{
    private const float Radius = 70, Under = 24, White = 18, Coral = 9;

    // How far the ring grows beyond its size before it rests, and how long either way takes.
    private const float Swing = 1.55f / 1.46f, Seconds = 0.1f;

    /// <summary>Puts a ring around a point of the picture, which appears after so many seconds.</summary>
    public static void Put(Node picture, Vector2 middle, double after)
    {
        const float reach = Radius + Under / 2;
        var node = new Node("Mark", picture).At(middle.X - reach, middle.Y - reach, 2 * reach, 2 * reach);
        node.Add(new FoundMark { CatchesInput = false });
        node.Scale = Vector2.Zero;
        new Sequence(node).Interval(after).Append(node.ScaleTo(Swing, Seconds)).Append(node.ScaleTo(1, Seconds));
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var pen = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke };
        foreach (var (width, color) in new[] { (Under, Tones.DarkInk.WithAlpha(71)), (White, SKColors.White), (Coral, Tones.Coral) })
        {
            (pen.StrokeWidth, pen.Color) = (width, color);
            canvas.DrawCircle(size.X / 2, size.Y / 2, Radius, pen);
        }
    }
}
