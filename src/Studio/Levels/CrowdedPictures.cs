using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>
/// Draws a picture with all guests that generated levels may add, and without all things that they may remove, so that developers see misplaced guests and
/// things left hanging in the air.
/// </summary>
internal static class CrowdedPictures
{
    private const int Gap = 10;

    /// <returns>The pictures, on as few sheets as possible.</returns>
    public static IEnumerable<(string Name, SKBitmap Sheet)> Draw(LevelSource source)
    {
        var scene = Scene.ReadWithGuests(source);
        var painter = new Painter(scene);
        painter.Preload();
        foreach (var group in ChangeList.Load(source, scene).Where(c => c.Kind == "missing").GroupBy(c => scene.Puts[c.Thing].IsGuest))
        {
            var left = group.ToList();
            for (int page = 1; left.Count > 0; page++)
            {
                var together = new List<Change>();
                foreach (var change in left)
                    if (together.All(other => !SKRectI.Inflate(other.Box, Gap, Gap).IntersectsWith(change.Box))) together.Add(change);
                left = [.. left.Except(together)];
                var touched = together.SelectMany(c => c.Before).ToList();
                var sheet = painter.Paint(Painter.FullArea, scene.Puts.Where(put => touched.Contains(put) ? group.Key : !put.IsGuest));
                Label(sheet, scene, together);
                yield return ($"{(group.Key ? "comes" : "goes")}{page}", sheet);
            }
        }
    }

    private static void Label(SKBitmap sheet, Scene scene, List<Change> changes)
    {
        using var canvas = new SKCanvas(sheet);
        using var face = ContactSheet.OpenFace();
        using var font = new SKFont(face, 15);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        using var paper = new SKPaint { Color = SKColors.White.WithAlpha(200) };
        foreach (var change in changes)
        {
            // The position as written in the scene's file.
            var put = scene.Puts[change.Thing];
            string text = $"{put.Drawing} {put.Matrix.TransX:f0},{put.Matrix.TransY:f0}";
            float x = change.Box.Left, y = change.Box.Bottom - Painter.FullArea.Top + 14;
            canvas.DrawRect(x - 2, y - 12, font.MeasureText(text) + 4, 16, paper);
            canvas.DrawText(text, x, y, SKTextAlign.Left, font, ink);
        }
    }
}
