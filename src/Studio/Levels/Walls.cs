namespace Twinsight.Studio;

/// <summary>What hangs on the makers' walls.</summary>
internal static class Walls
{
    // More prints than this are a whole catalogue, which hangs in rows like its stages.
    private const int Many = 100, StageLength = 10;

    public static SKBitmap Levels(IReadOnlyList<LevelSource> levels)
    {
        // A little wider than high, and the two hours of a picture hang side by side.
        int columns = Math.Max(1, (int)Math.Ceiling(Math.Sqrt(levels.Count * 1.1)));
        if (columns % 2 == 1 && levels.Count > 1) columns++;
        var sheet = levels.Count > Many ? new ContactSheet(320, 200) : new ContactSheet(520, 325);
        return sheet.Paint([.. levels.Select(level => new Print(NameOf(level), () =>
        {
            var scene = Scene.Read(level);
            var painter = new Painter(scene);
            painter.Preload();
            return painter.Paint(Painter.Full, i => scene.Differences[i].Side == 'A');
        }))], levels.Count > Many ? StageLength : columns);
    }

    public static SKBitmap Previews(IReadOnlyList<LevelSource> levels)
    {
        var builder = ArtFolder.Builder();
        return new ContactSheet(300, 150).Paint([.. levels.Select(level => new Print(NameOf(level), () =>
        {
            byte[] preview = builder.Preview(level);
            using SKBitmap colour = SKBitmap.Decode(preview), grey = SKBitmap.Decode(LevelPreview.Grey(preview));
            var pair = new SKBitmap(2 * LevelPreview.Size, LevelPreview.Size);
            using var canvas = new SKCanvas(pair);
            canvas.DrawBitmap(colour, 0, 0, SKSamplingOptions.Default);
            canvas.DrawBitmap(grey, LevelPreview.Size, 0, SKSamplingOptions.Default);
            return pair;
        }))], Math.Min(levels.Count, levels.Count > Many ? StageLength : 6));
    }

    private static string NameOf(LevelSource level) => level.Name.Replace('-', ' ');
}
