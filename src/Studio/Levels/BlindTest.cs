using System.Globalization;
using System.Text.Json;

namespace Twinsight.Studio;

/// <summary>Creates a test for people who haven't seen the levels: a picture of each level as players see it, and a file with the answers.</summary>
internal static class BlindTest
{
    public const string AnswersFile = "answers.json";

    // The size of each picture of a level in a window of the usual size, where all of its canvas is visible.
    private const int Width = 750, Height = 469, Gap = 10;

    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };

    /// <param name="lot">The random seed that selects the levels; equal seeds select the same ones. 0 takes the first levels in order.</param>
    /// <param name="ofEvents">Whether to select levels from two years of live events instead of the ladder.</param>
    public static void Write(string folder, int count, int lot, bool ofEvents)
    {
        var levels = ofEvents ? ReadEventLevels() : ReadLadderLevels();
        if (lot > 0) new Random(lot).Shuffle(levels);
        Directory.CreateDirectory(folder);
        var answers = new List<Sheet>();
        foreach (var (place, source, differences) in levels.Take(count))
        {
            var whole = PaintedLevel.Paint(Scene.Read(source));
            // The level uses the differences with the lowest numbers.
            var level = whole with { Sprites = [.. whole.Sprites.Where(sprite => sprite.Difference.Number <= differences)] };
            string file = (answers.Count + 1).ToString("00", CultureInfo.InvariantCulture) + ".png";
            using var sheet = Paint(level);
            LevelDrawings.Save(sheet, Path.Combine(folder, file));
            answers.Add(
                new Sheet(file, place, source.Name, [.. level.Sprites.Select(s => new Answer(s.Difference.Name, s.Difference.Kind, ScaleToPicture(s.Box)))]));
        }
        File.WriteAllText(Path.Combine(folder, AnswersFile), JsonSerializer.Serialize(answers, Readable));
    }

    private static (int Place, LevelSource Source, int Differences)[] ReadLadderLevels()
    {
        var catalogue = LevelCatalogue.Read(ArtFolder.LevelsFolder);
        return [.. catalogue.Ladder.Prepend(catalogue.Tutorial).Index().Select(static listed =>
            (listed.Index, ArtFolder.Levels([listed.Item.Name])[0], listed.Item.Differences))];
    }

    private static (int Place, LevelSource Source, int Differences)[] ReadEventLevels()
    {
        const int from = 157, weeks = 104;
        var events = new EventLevels(ArtFolder.LevelsFolder);
        var levels = new List<(int, LevelSource, int)>();
        for (int week = from; week < from + weeks; week++)
            for (int number = 0; events.Find(week, number) is { } source; number++) levels.Add((number, source, EventLevels.DifferencesOf(number)));
        return [.. levels];
    }

    private static SKBitmap Paint(PaintedLevel level)
    {
        var sheet = new SKBitmap(2 * Width + Gap, Height);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(SKColors.White);
        for (int side = 0; side < 2; side++)
        {
            using var picture = level.CreatePicture("AB"[side]);
            using var image = SKImage.FromBitmap(picture);
            canvas.DrawImage(image, SKRect.Create(side * (Width + Gap), 0, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        return sheet;
    }

    // Returns the left edge, top edge, width and height of a box on the test's picture.
    private static int[] ScaleToPicture(SKRectI box)
    {
        float right = Width / (float)Painter.FullArea.Width, down = Height / (float)Painter.FullArea.Height;
        return [(int)(box.Left * right), (int)((box.Top - Painter.FullArea.Top) * down), (int)MathF.Ceiling(box.Width * right),
            (int)MathF.Ceiling(box.Height * down)];
    }

    private sealed record Sheet(string File, int Place, string Level, Answer[] Differences);

    private sealed record Answer(string Name, string Kind, int[] Box);
}
