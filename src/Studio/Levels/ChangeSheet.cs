using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

internal static class ChangeSheet
{
    private const int Side = 124, Columns = 6, CellWidth = 2 * Side + 10, CellHeight = Side + 18;

    public static SKBitmap Paint(Scene scene, Judge judge, IReadOnlyList<Change> verdicts)
    {
        int rows = (verdicts.Count + Columns - 1) / Columns;
        var sheet = new SKBitmap(Columns * CellWidth, Math.Max(1, rows) * CellHeight);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(SKColors.White);
        using var face = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-Regular.ttf")) ?? SKTypeface.Default;
        using var font = new SKFont(face, 12);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        using var red = new SKPaint { Color = SKColors.Red, Style = SKPaintStyle.Stroke };
        for (int i = 0; i < verdicts.Count; i++)
        {
            var v = verdicts[i];
            int x = i % Columns * CellWidth, y = i / Columns * CellHeight;
            var view = SKRectI.Create(Math.Clamp(v.Box.MidX - 130, 0, 1600 - 260), Math.Clamp(v.Box.MidY - 130, -50, 950 - 260), 260, 260);
            for (int k = 0; k < 2; k++)
            {
                var place = SKRect.Create(x + k * (Side + 1), y, Side, Side);
                using var part = judge.Paint(v, view, k == 1);
                using var image = SKImage.FromBitmap(part);
                canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            }
            canvas.DrawText($"{v.Loudness} {scene.Puts[v.Thing].Drawing} {v}"[..Math.Min(42, $"{v.Loudness} {scene.Puts[v.Thing].Drawing} {v}".Length)], x, y + Side + 12, SKTextAlign.Left, font, ink);
        }
        return sheet;
    }
}
