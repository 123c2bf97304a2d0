using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>
/// A picture with all guests at once that made levels may invite, and without all that they may take away:
/// a maker sees at a glance who stands where nobody can, and what is left hanging.
/// </summary>
internal static class CrowdedPictures
{
    private const int Gap = 10;

    /// <returns>On as few sheets as there is room.</returns>
    public static IEnumerable<(string Name, SKBitmap Sheet)> Of(LevelSource source)
    {
        var scene = Scene.ReadAll(source);
        var painter = new Painter(scene);
        painter.Preload();
        foreach (var group in ChangeList.Of(source, scene).Where(c => c.Kind == "missing").GroupBy(c => scene.Puts[c.Thing].IsGuest))
        {
            var left = group.ToList();
            for (int page = 1; left.Count > 0; page++)
            {
                var together = new List<Change>();
                foreach (var change in left)
                    if (together.All(other => !SKRectI.Inflate(other.Box, Gap, Gap).IntersectsWith(change.Box))) together.Add(change);
                left = [.. left.Except(together)];
                var touched = together.SelectMany(c => c.Before).ToList();
                var sheet = painter.Paint(Painter.Full, scene.Puts.Where(put => touched.Contains(put) ? group.Key : !put.IsGuest));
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
            // Where the scene's file puts it.
            var put = scene.Puts[change.Thing];
            string text = $"{put.Drawing} {put.Matrix.TransX:f0},{put.Matrix.TransY:f0}";
            float x = change.Box.Left, y = change.Box.Bottom - Painter.Full.Top + 14;
            canvas.DrawRect(x - 2, y - 12, font.MeasureText(text) + 4, 16, paper);
            canvas.DrawText(text, x, y, SKTextAlign.Left, font, ink);
        }
    }
}
