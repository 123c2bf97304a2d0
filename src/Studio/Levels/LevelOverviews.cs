namespace Twinsight.Studio;

/// <summary>Draws overviews of many levels or previews for developers.</summary>
internal static class LevelOverviews
{
    // More pictures than this must be the whole catalogue, in which each stage gets a row of its own.
    private const int Many = 100;

    public static SKBitmap Levels(IReadOnlyList<LevelSource> levels)
    {
        // The overview is slightly wider than high. An even number of columns keeps the two hours of a picture side by side.
        int columns = Math.Max(1, (int)Math.Ceiling(Math.Sqrt(levels.Count * 1.1)));
        if (columns % 2 == 1 && levels.Count > 1) columns++;
        return DrawOverview(levels, 520, 325, columns, (_, level) =>
        {
            var scene = Scene.Read(level);
            var painter = new Painter(scene);
            // Painted at twice the final size, for smooth edges.
            return painter.PaintSmall(Painter.FullArea, 1040, d => scene.Differences[d].Side == 'A');
        });
    }

    public static SKBitmap Previews(IReadOnlyList<LevelSource> levels) => DrawOverview(levels, 300, 150, 6, (builder, level) =>
    {
        byte[] preview = builder.Preview(level);
        using SKBitmap colour = SKBitmap.Decode(preview), grey = SKBitmap.Decode(LevelPreview.ConvertToGrey(preview));
        var pair = new SKBitmap(2 * LevelPreview.Size, LevelPreview.Size);
        using var canvas = new SKCanvas(pair);
        canvas.DrawBitmap(colour, 0, 0, SKSamplingOptions.Default);
        canvas.DrawBitmap(grey, LevelPreview.Size, 0, SKSamplingOptions.Default);
        return pair;
    });

    private static SKBitmap DrawOverview(IReadOnlyList<LevelSource> levels, int width, int height, int columns, Func<LevelBuilder, LevelSource, SKBitmap> paint)
    {
        var builder = ArtFolder.CreateBuilder();
        bool areMany = levels.Count > Many;
        if (areMany) (width, height) = (300, 300 * height / width);
        var prints = levels.Select(
            (level, i) => new LabelledPicture((areMany ? $"{i} {level.Picture}" : level.Name).Replace('-', ' '), () => paint(builder, level))).ToArray();
        var stages = prints.Index().GroupBy(print => StagePlace.Of(print.Index).Stage, print => print.Item);
        return new ContactSheet(width, height).Paint([.. areMany ? stages.Select(stage => stage.ToArray()) : prints.Chunk(columns)]);
    }
}
