using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Pieces;

/// <summary>The rules that make a picture playable and its pieces easy to handle.</summary>
public static class PieceRules
{
    private const int MaxPieces = 100;

    // The minimum length of a piece's longer side in the picture, and of its shorter side in the deck.
    private const int LongSide = 60, ThinnestInDeck = 18;

    // How much darker than white a pixel must be to be visible, summed over three channels, and how many such pixels a piece needs in the deck.
    private const int Pale = 90, FewestSeen = 250;

    // The minimum share of a piece that must be visible in the finished picture.
    private const float MinVisible = 0.3f;

    private const int DeckWidth = 100, DeckHeight = 90;

    /// <summary>Returns the size in which the game shows a piece in its deck.</summary>
    public static SKSize GetDeckSize(int width, int height)
    {
        float scale = Math.Min(1, Math.Min((float)DeckWidth / width, (float)DeckHeight / height));
        return new SKSize(width * scale, height * scale);
    }

    /// <summary>Returns a sentence for each broken rule.</summary>
    public static List<string> Check(PiecePicture picture)
    {
        var complaints = new List<string>();
        BundleNode[] pieces = [.. picture.Groups().SelectMany(g => g.children.Where(PiecePicture.IsPiece))];
        foreach (var group in picture.Groups())
            if (!group.children.Any(PiecePicture.IsPiece)) complaints.Add($"{group.name} has no piece, so it could never be completed");
        if (pieces.Length is 0 or > MaxPieces) complaints.Add($"{pieces.Length} pieces; the allowed number is 1 to {MaxPieces}");
        foreach (var same in pieces.GroupBy(p => $"{p.piece?.number}{p.piece?.idByTime}").Where(g => g.Count() > 1))
            complaints.Add($"{string.Join(" and ", same.Select(p => p.name))} have the same id '{same.Key}', so they would be confused in saved games");
        CheckBackground(picture, complaints);
        CheckPlaces(picture, complaints);
        CheckVisibility(picture, complaints);
        return complaints;
    }

    /// <summary>
    /// Checks the rules for single drawings, which also apply to levels, and that the picture contains the hedgehog, which players look for in every picture.
    /// </summary>
    public static IEnumerable<string> CheckDrawings(Scene scene)
    {
        var painter = new Painter(scene);
        if (!scene.Puts.Any(put => put.Drawing == "hedgehog")) yield return "the hedgehog is missing";
        foreach (var (one, other) in FindTwins(
            scene)) yield return $"{one.Name} and {other.Name} look the same, so players can't know where each belongs: use another colour for one";
        foreach (var drawing in scene.Puts.GroupBy(put => put.File))
            foreach (string complaint in DrawingRules.Check(painter, drawing)) yield return complaint;
    }

    private static IEnumerable<(PicturePart, PicturePart)> FindTwins(Scene scene)
    {
        var puts = scene.Puts.Where(put => put.Part >= 0 && scene.Parts[put.Part].Kind == PartKind.Piece).GroupBy(put => put.Part)
            .Where(part => part.Count() == 1).Select(part => part.Single()).ToArray();
        for (int i = 0; i < puts.Length; i++)
            for (int j = 0; j < i; j++)
                if (puts[i].File == puts[j].File && puts[i].Colours == puts[j].Colours && Math.Abs(puts[i].Matrix.ScaleX / puts[j].Matrix.ScaleX - 1) < 0.2f)
                    yield return (scene.Parts[puts[j].Part], scene.Parts[puts[i].Part]);
    }

    // The game measures the picture by its background, whose origin must be the middle of its lower edge.
    private static void CheckBackground(PiecePicture picture, List<string> complaints)
    {
        var covered = SKRectI.Empty;
        foreach (var (_, parent, box) in picture.DrawnNodes())
            if (parent.name == "Background") covered = covered.IsEmpty ? box : SKRectI.Union(covered, box);
        if (covered != PiecePicture.Canvas)
            complaints.Add($"the background covers {covered.Left},{covered.Top} to {covered.Right},{covered.Bottom} instead of the whole picture");
    }

    private static void CheckPlaces(PiecePicture picture, List<string> complaints)
    {
        foreach (var (node, parent, box) in picture.DrawnNodes())
        {
            if (!PiecePicture.Canvas.Contains(box)) complaints.Add($"{node.name} is partly outside the picture");
            if (!picture.Groups().Contains(parent) || !PiecePicture.IsPiece(node) || node.picture is null) continue;
            if (CountVisiblePixels(picture.Images[node.picture]) < FewestSeen) complaints.Add($"{node.name} is so pale that it can hardly be seen in the white deck");
            var deck = GetDeckSize(box.Width, box.Height);
            if (Math.Max(box.Width, box.Height) < LongSide) complaints.Add($"{node.name} is only {box.Width} x {box.Height} px; one side needs {LongSide}");
            else if (Math.Min(deck.Width, deck.Height) < ThinnestInDeck) complaints.Add(
                $"{node.name} is so long ({box.Width} x {box.Height} px) that it is only {Math.Min(deck.Width, deck.Height):f0} px thin in the deck");
        }
    }

    // Returns the number of visible pixels of a piece in the deck, which is white and hides pale things.
    private static float CountVisiblePixels(SKBitmap piece)
    {
        int seen = 0;
        var pixels = piece.GetPixelSpan();
        // The colours are premultiplied by the alpha, so this is each pixel's difference from white.
        for (int i = 0; i < pixels.Length; i += 4)
            if (3 * pixels[i + 3] - pixels[i] - pixels[i + 1] - pixels[i + 2] > Pale) seen++;
        float scale = GetDeckSize(piece.Width, piece.Height).Width / piece.Width;
        return seen * scale * scale;
    }

    // Goes from front to back: the area of a piece that isn't covered yet is visible.
    private static void CheckVisibility(PiecePicture picture, List<string> complaints)
    {
        var isTaken = new bool[PiecePicture.Canvas.Width * PiecePicture.Canvas.Height];
        foreach (var (node, parent, box) in picture.DrawnNodes().Reverse())
        {
            if (!picture.Groups().Contains(parent) || node.picture is null || !PiecePicture.IsPiece(node)) continue;
            var pixels = picture.Images[node.picture].GetPixelSpan();
            int all = 0, seen = 0;
            for (int y = box.Top; y < box.Bottom; y++)
                for (int x = box.Left; x < box.Right; x++)
                {
                    if (!PiecePicture.Canvas.Contains(x, y) || pixels[((y - box.Top) * box.Width + x - box.Left) * 4 + 3] < 128) continue;
                    int at = y * PiecePicture.Canvas.Width + x;
                    all++;
                    if (!isTaken[at]) seen++;
                    isTaken[at] = true;
                }
            if (seen < all * MinVisible) complaints.Add($"{node.name} is mostly hidden behind others: only {100 * seen / Math.Max(1, all)} % of it is visible");
        }
    }
}
