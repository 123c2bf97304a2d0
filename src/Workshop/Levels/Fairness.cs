using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Workshop.Levels;

/// <summary>Tells which differences are unfair: what hides behind others, what is lost in its surroundings, and what looks the same in a mirror.</summary>
/// <remarks>Fitted to levels that were played by somebody who had not seen them, and who said which differences were nearly unfair.</remarks>
/// <param name="area">All that may change, before the picture is mirrored.</param>
/// <param name="with">The scene with the difference.</param>
/// <param name="without">The scene without it.</param>
/// <param name="isIts">Tells what differs from all that both pictures show.</param>
internal sealed class Fairness(Painter painter, SKRectI area, IReadOnlyList<Put> with, IReadOnlyList<Put> without, Func<Put, bool> isIts)
{
    // Of the largest piece that changes, so much must be in sight.
    private const double LeastInSight = 0.6;

    // The largest piece that changes, in pixels of a player.
    private const int SmallestPiece = 62;

    // Narrower lines than this have no body, and so much of what gets another colour or part must have one: the bars of a far window don't.
    private const int Line = 7, LeastBody = 100;

    // What calls no louder than this must stand out clearly, for colour-blind eyes too.
    private const double Quiet = 18, PaleToColourBlind = 9;

    // Less than the first is hard to see, though light that lies over a change takes something of it. Less than the last is the same form's light and shade.
    private const double Seen = 30, SeenInLight = 15, OtherPart = 110;

    // Who remembers on which side of the mast the larger sail was, which way a kite leant, or where in its nest a round bird had the beak?
    private static readonly HashSet<string> Balanced = ["boat", "kite", "leafboat", "nest", "sailboat"];

    // Of a ball whose red and blue stripes change places, this is half: nobody remembers which were red. Of a yellow duck that gets red, it is two thirds.
    private const float LeastNew = 0.6f;

    /// <summary>How clearly a mirrored thing must look the other way: how strongly it calls, times how much of it is another.</summary>
    public double LeastTurned { get; init; } = 15;

    /// <summary>How much what is small must differ from what the other picture has there.</summary>
    public double LeastContrast { get; init; } = 85;

    /// <summary>What is unfair about a difference of a painted level, or null.</summary>
    public static string? FaultOf(Level level, int difference)
    {
        var (scene, painter, sprite) = (level.Scene, level.Painter, level.Sprites[difference]);
        SKRectI AsDrawn(SKRectI part) => scene.IsMirrored ? painter.Mirror(part) : part;
        var area = AsDrawn(painter.DifferenceArea(difference));
        Put[] with = [.. scene.Puts.Where(put => put.Difference < 0 || put.Difference == difference == put.New)],
            without = [.. scene.Puts.Where(put => put.Difference < 0 || !put.New)];
        using SKBitmap one = painter.Paint(area, with), other = painter.Paint(area, without);
        return new Fairness(painter, area, with, without, put => put.Difference == difference).Fault(sprite with { Box = AsDrawn(sprite.Box) }, one, other);
    }

    /// <summary>What is unfair, or null.</summary>
    /// <param name="sprite">What changes in the finished picture, before that is mirrored.</param>
    /// <param name="one">The area with the difference.</param>
    /// <param name="other">The area without it.</param>
    public string? Fault(Sprite sprite, SKBitmap one, SKBitmap other)
    {
        Glimpse a = Glimpse.Of(one), b = Glimpse.Of(other);
        bool isMirrored = sprite.Difference.Kind == "mirrored";
        double loudness = Loudness.Of(one, other);
        if (isMirrored && (with.Any(put => isIts(put) && Balanced.Contains(put.Drawing)) || loudness * Turned(a, b, sprite.Box) < LeastTurned))
            return "is too small, or too much the same in a mirror";
        if (sprite.Difference.Kind == "colour" && Recolouring.Of(a, b).New < LeastNew) return "only changes its colours with each other";
        if (!isMirrored && Glimpse.LargestPiece(a.Width, a.Unlike(b, Seen)) < SmallestPiece) return "changes only in small pieces";
        if (sprite.Difference.Kind is "colour" or "detail" && BodyOf(one, other) < LeastBody) return "changes only thin lines";
        if (loudness < Quiet && (sprite.Contrast < LeastContrast || ColourBlindEyes.All.Any(eyes => eyes.Contrast(one, other) < PaleToColourBlind)))
            return "is small and hardly stands out";
        return InSight(a, b) < LeastInSight ? "is mostly hidden by what stands in front" : null;
    }

    // How many squares as wide as a line change as a whole.
    private static int BodyOf(SKBitmap one, SKBitmap other)
    {
        int bodies = 0, width = one.Width;
        // Of each column, how many pixels in a row have changed down to here.
        int[] deep = new int[width];
        SKColor[] a = one.Pixels, b = other.Pixels;
        for (int i = 0; i < a.Length; i += width)
        {
            int broad = 0;
            for (int x = 0; x < width; x++)
            {
                SKColor from = a[i + x], to = b[i + x];
                deep[x] = Sprite.ContrastOf(from.Blue - to.Blue, from.Green - to.Green, from.Red - to.Red) > Seen ? deep[x] + 1 : 0;
                broad = deep[x] >= Line ? broad + 1 : 0;
                if (broad >= Line) bodies++;
            }
        }
        return bodies;
    }

    private Glimpse See(IEnumerable<Put> puts)
    {
        using var picture = painter.Paint(area, puts);
        return Glimpse.Of(picture);
    }

    // How much of what changes can be seen in one piece, from 0 to 1. A thin line may cross it.
    private double InSight(Glimpse a, Glimpse b)
    {
        int front = new[] { with, without }.Where(puts => puts.Any(isIts)).Min(puts => puts.Reverse().TakeWhile(put => !isIts(put)).Count());
        bool[] all = See(with.SkipLast(front)).Unlike(See(without.SkipLast(front)), Seen), seen = a.Unlike(b, SeenInLight);
        for (int i = 0; i < seen.Length; i++) seen[i] &= all[i];
        return (double)Glimpse.LargestPiece(a.Width, seen, 2) / Math.Max(1, Glimpse.LargestPiece(a.Width, all, 2));
    }

    // How unlike a thing and its mirror image are when one lies on the other. The outline counts twice.
    private double Turned(Glimpse a, Glimpse b, SKRectI box)
    {
        var empty = See(with.Where(put => !isIts(put)));
        box.Offset(-area.Left, -area.Top);
        bool[] Shape(Glimpse look) => [.. look.Unlike(empty, Seen).Select((isSeen, i) => isSeen && box.Contains(look.PlaceOf(i)))];
        bool[] one = Shape(a), other = Shape(b);
        int width = a.Width, shift = (Middle(other, width) - Middle(one, width)) / 2, all = 0, unlike = 0;
        bool Has(bool[] shape, int i, int way) => i % width + way >= 0 && i % width + way < width && shape[i + way];
        for (int i = 0; i < one.Length; i++)
        {
            bool isAlone = one[i] && !Has(other, i, shift), isOthers = other[i] && !Has(one, i, -shift);
            if (one[i]) all++;
            if (isOthers) all++;
            if (isAlone) unlike += 2;
            if (isOthers) unlike += 2;
            if (one[i] && !isAlone && a.Contrast(i, b, i + shift) > OtherPart) unlike++;
        }
        return (double)unlike / Math.Max(1, all);
    }

    // Twice the middle between the first column and the last.
    private static int Middle(bool[] shape, int width)
    {
        int left = width, right = 0;
        for (int i = 0; i < shape.Length; i++)
            if (shape[i]) (left, right) = (Math.Min(left, i % width), Math.Max(right, i % width));
        return left + right;
    }
}
