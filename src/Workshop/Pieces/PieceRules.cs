using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Pieces;

/// <summary>What a picture must keep so that it can be played, and so that its pieces are pleasant to hold.</summary>
public static class PieceRules
{
    private const int Most = 100;

    // At least this long, in the picture and in the deck.
    private const int LongSide = 60, ThinnestInDeck = 18;

    // How much less than white a pixel must be, over three channels, and how many such pixels a piece needs in the deck.
    private const int Pale = 90, FewestSeen = 250;

    // Of a piece's own area, when the picture is finished.
    private const float LeastVisible = 0.3f;

    private const int DeckWidth = 100, DeckHeight = 90;

    /// <summary>How large the game shows a piece in its deck.</summary>
    public static SKSize InDeck(int width, int height)
    {
        float scale = Math.Min(1, Math.Min((float)DeckWidth / width, (float)DeckHeight / height));
        return new SKSize(width * scale, height * scale);
    }

    /// <summary>Everything that breaks a rule, one sentence each.</summary>
    public static List<string> Check(PiecePicture picture)
    {
        var complaints = new List<string>();
        BundleNode[] pieces = [.. picture.Groups().SelectMany(g => g.children.Where(PiecePicture.IsPiece))];
        foreach (var group in picture.Groups())
            if (!group.children.Any(PiecePicture.IsPiece)) complaints.Add($"{group.name} has no piece, so nobody could finish it");
        if (pieces.Length is 0 or > Most) complaints.Add($"{pieces.Length} pieces; the deck holds 1 to {Most}");
        foreach (var same in pieces.GroupBy(p => $"{p.piece?.number}{p.piece?.idByTime}").Where(g => g.Count() > 1))
            complaints.Add($"{string.Join(" and ", same.Select(p => p.name))} are both known as '{same.Key}', so a player's record takes one for the other");
        CheckBackground(picture, complaints);
        CheckPlaces(picture, complaints);
        CheckSight(picture, complaints);
        return complaints;
    }

    /// <summary>The rules for single drawings, which hold for levels too, and the guest whom players look for in every picture.</summary>
    public static IEnumerable<string> CheckDrawings(Scene scene)
    {
        var painter = new Painter(scene);
        if (!scene.Puts.Any(put => put.Drawing == "hedgehog")) yield return "the hedgehog is missing";
        foreach (var (one, other) in Twins(
            scene)) yield return $"{one.Name} and {other.Name} look alike, so nobody knows which belongs where: give one another colour";
        foreach (var drawing in scene.Puts.GroupBy(put => put.File))
            foreach (string complaint in DrawingRules.Check(painter, drawing)) yield return complaint;
    }

    private static IEnumerable<(Part, Part)> Twins(Scene scene)
    {
        var puts = scene.Puts.Where(put => put.Part >= 0 && scene.Parts[put.Part].Kind == PartKind.Piece).GroupBy(put => put.Part)
            .Where(part => part.Count() == 1).Select(part => part.Single()).ToArray();
        for (int i = 0; i < puts.Length; i++)
            for (int j = 0; j < i; j++)
                if (puts[i].File == puts[j].File && puts[i].Colours == puts[j].Colours && Math.Abs(puts[i].Matrix.ScaleX / puts[j].Matrix.ScaleX - 1) < 0.2f)
                    yield return (scene.Parts[puts[j].Part], scene.Parts[puts[i].Part]);
    }

    // The game measures the picture by its background, and expects the middle of the lower edge at its zero point.
    private static void CheckBackground(PiecePicture picture, List<string> complaints)
    {
        var covered = SKRectI.Empty;
        foreach (var (_, parent, box) in picture.Drawn())
            if (parent.name == "Background") covered = covered.IsEmpty ? box : SKRectI.Union(covered, box);
        if (covered != PiecePicture.Canvas)
            complaints.Add($"the background covers {covered.Left},{covered.Top} to {covered.Right},{covered.Bottom} instead of the whole picture");
    }

    private static void CheckPlaces(PiecePicture picture, List<string> complaints)
    {
        foreach (var (node, parent, box) in picture.Drawn())
        {
            if (!PiecePicture.Canvas.Contains(box)) complaints.Add($"{node.name} reaches out of the picture");
            if (!picture.Groups().Contains(parent) || !PiecePicture.IsPiece(node) || node.picture is null) continue;
            if (SeenInDeck(picture.Images[node.picture]) < FewestSeen) complaints.Add($"{node.name} is so pale that it can hardly be seen in the white deck");
            var deck = InDeck(box.Width, box.Height);
            if (Math.Max(box.Width, box.Height) < LongSide) complaints.Add($"{node.name} is only {box.Width} x {box.Height} px; one side needs {LongSide}");
            else if (Math.Min(deck.Width, deck.Height) < ThinnestInDeck) complaints.Add(
                $"{node.name} is so long ({box.Width} x {box.Height} px) that only {Math.Min(deck.Width, deck.Height):f0} px of it are left in the deck");
        }
    }

    // The deck is white: of a pale thing nothing would be left there.
    private static float SeenInDeck(SKBitmap piece)
    {
        int seen = 0;
        var pixels = piece.GetPixelSpan();
        // The colours are already weakened by the opacity, so this is what each pixel misses to white.
        for (int i = 0; i < pixels.Length; i += 4)
            if (3 * pixels[i + 3] - pixels[i] - pixels[i + 1] - pixels[i + 2] > Pale) seen++;
        float scale = InDeck(piece.Width, piece.Height).Width / piece.Width;
        return seen * scale * scale;
    }

    // From the front backwards: what is still free when a piece's turn comes can be seen of it.
    private static void CheckSight(PiecePicture picture, List<string> complaints)
    {
        var isTaken = new bool[PiecePicture.Canvas.Width * PiecePicture.Canvas.Height];
        foreach (var (node, parent, box) in picture.Drawn().Reverse())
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
            if (seen < all * LeastVisible) complaints.Add($"{node.name} hides behind others: only {100 * seen / Math.Max(1, all)} % of it can be seen");
        }
    }
}
