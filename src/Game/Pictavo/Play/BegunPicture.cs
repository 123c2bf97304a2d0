using System.IO.Compression;

namespace Twinsight.Game.Pictavo;

/// <summary>Paints a picture as the player has left it, for a card in a menu: with the pieces that are placed, and the lines of those that come next.</summary>
public static class BegunPicture
{
    private static readonly SKSamplingOptions Small = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Reads the drawings that are seen, so it belongs beside the main thread; null when the file holds no picture.</summary>
    /// <param name="placed">The ids of the pieces that lie in their places.</param>
    /// <param name="width">In pixels.</param>
    public static Texture? Paint(string file, IReadOnlyCollection<string> placed, int width)
    {
        using var zip = ZipFile.OpenRead(file);
        if (LevelBundle.ReadTree(zip, file) is not { } top) return null;
        List<(BundleNode Node, Vector2 Place)> ground = [], things = [];
        foreach (var part in top.children)
            if (part.name == "Background") LevelBundle.Collect(part, Vector2.Zero, ground);
        things.AddRange(ground);
        foreach (var part in FindWhatIsDone(top, placed)) LevelBundle.Collect(part, Vector2.Zero, things);
        things.RemoveAll(static thing => thing.Node.picture == null);
        var pictures = LevelBundle.ReadPictures(zip, things);
        try
        {
            var area = SKRect.Empty;
            foreach (var (node, place) in ground)
                if (node.picture != null) area.Union(AreaOf(node, place));
            float scale = width / area.Width;
            return new Texture(PixelStore.Paint(new SKImageInfo(width, (int)(area.Height * scale), SKImageInfo.PlatformColorType, SKAlphaType.Premul), canvas =>
            {
                canvas.Scale(scale);
                canvas.Translate(-area.Left, -area.Top);
                foreach (var (node, place) in things.OrderBy(static thing => thing.Node.order))
                    canvas.DrawImage(pictures[node.picture!].Image, AreaOf(node, place), Small); // all others are left out
            }));
        }
        finally
        {
            foreach (var (_, picture) in pictures) picture.Dispose();
        }

        // Places count upwards, pixels downwards.
        SKRect AreaOf(BundleNode node, Vector2 place)
        {
            var size = pictures[node.picture!].Size; // likewise
            return SKRect.Create(place.X - size.X / 2, -place.Y - size.Y / 2, size.X, size.Y);
        }
    }

    private static IEnumerable<BundleNode> FindWhatIsDone(BundleNode top, IReadOnlyCollection<string> placed)
    {
        foreach (var group in top.children.Where(static part => LevelData.IsGroup(part.name)).OrderBy(static part => PieceGroup.NumberOf(part.name)))
        {
            bool isDone = true;
            foreach (var place in group.children)
            {
                if (LevelData.IsEffect(place.name) || place.piece is not { } piece) continue;
                if (placed.Contains(PieceInfo.IdOf(piece))) yield return place;
                else isDone = false;
            }
            if (isDone)
            {
                foreach (var place in group.children)
                    if (LevelData.IsEffect(place.name)) yield return place;
                continue;
            }
            foreach (var lines in top.children.Where(static part => part.name == "Lines").SelectMany(static part => part.children))
                if (lines.name == "Line " + group.name) yield return lines;
            yield break;
        }
    }
}
