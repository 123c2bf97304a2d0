using Twinsight.Workshop.Pieces;

namespace Twinsight.Studio;

/// <summary>Draws a picture of the picture-pieces game as players see it while they play.</summary>
internal static class PiecesSheet
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Draws the picture at the start of each step: all finished parts, and the next line drawing.</summary>
    public static SKBitmap DrawSteps(PiecePicture picture)
    {
        const int width = 500, height = 700, gap = 10;
        int steps = picture.Groups().Count();
        var sheet = new SKBitmap(steps * (width + gap), height);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(SKColors.White);
        for (int i = 0; i < steps; i++)
        {
            string[] done = [.. picture.Groups().Take(i).Select(g => g.name)];
            string line = "Line " + picture.Groups().ElementAt(i).name;
            using var whole = picture.Compose((_, parent) => parent.name == "Background" || parent.name == line || done.Contains(parent.name));
            using var image = SKImage.FromBitmap(whole);
            canvas.DrawImage(image, SKRect.Create(i * (width + gap), 0, width, height), Smooth);
        }
        return sheet;
    }

    /// <summary>Draws the pieces of each step in rows, in the size that they have in the deck on a tablet.</summary>
    public static SKBitmap DrawDeck(PiecePicture picture)
    {
        const int columns = 12, cell = 116;
        BundleNode[][] rows = [.. picture.Groups().SelectMany(g => g.children.Where(PiecePicture.IsPiece).Chunk(columns))];
        var sheet = new SKBitmap(columns * cell, rows.Length * cell);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(SKColors.White);
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
            {
                using var piece = SKImage.FromBitmap(picture.Images[rows[y][x].picture!]); // Every piece has a picture: others are rejected earlier.
                var size = PieceRules.GetDeckSize(piece.Width, piece.Height);
                canvas.DrawImage(
                    piece, SKRect.Create(x * cell + (cell - size.Width) / 2, y * cell + (cell - size.Height) / 2, size.Width, size.Height), Smooth);
            }
        return sheet;
    }
}
