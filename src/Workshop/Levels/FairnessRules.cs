using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Workshop.Levels;

/// <summary>Finds unfair differences: those hidden behind other things, hardly visible in their surroundings, or looking the same when mirrored.</summary>
/// <remarks>The limits are fitted to levels played by a tester who hadn't seen them, and who named the differences that were nearly unfair.</remarks>
/// <param name="area">The area that may change, before the picture is mirrored.</param>
/// <param name="with">The things in the scene with the difference.</param>
/// <param name="without">The things in the scene without the difference.</param>
/// <param name="isIts">Returns whether a thing belongs to the difference.</param>
internal sealed class FairnessRules(Painter painter, SKRectI area, IReadOnlyList<Put> with, IReadOnlyList<Put> without, Func<Put, bool> isIts)
{
    // The share of the largest changed piece that must be visible, and not hidden behind other things.
    private const double MinVisibleShare = 0.6;

    // The minimum size of the largest changed piece, in pixels of a small window.
    private const int SmallestPiece = 62;

    // A change of colours or parts must contain at least the second number of squares in which every pixel changes. The first is the side of such a square.
    // Thin lines, such as the bars of a distant window, contain none.
    private const int SolidSquareSide = 7, MinSolidSquares = 100;

    // Differences below this noticeability need a strong contrast: at least MinContrast, and for colour-blind players at least the second value.
    private const double NoticeableWithoutContrast = 18, MinColourBlindContrast = 9;

    // The minimum contrast of a visible change, the lower minimum that allows for light painted over the change, and the contrast above which two colours
    // belong to different parts, not to the light and shade of one.
    private const double VisibleContrast = 30, VisibleContrastInLight = 15, OtherPartContrast = 110;

    // Things for which a mirrored version is always unfair, because players don't remember which way they leaned or faced.
    private static readonly HashSet<string> UnfairWhenMirrored = ["boat", "kite", "leafboat", "nest", "sailboat"];

    // The minimum of Recolouring.New. A ball whose red and blue stripes swap has one half, which is unfair, because players don't remember which stripes were
    // red. A yellow duck that turns red has two thirds.
    private const float MinNewShare = 0.6f;

    /// <summary>The minimum visibility of a mirrored thing: its noticeability, multiplied by the share of it that looks different.</summary>
    public double MinMirrorVisibility { get; init; } = 15;

    /// <summary>The minimum contrast between a small thing and what the other picture shows in its place.</summary>
    public double MinContrast { get; init; } = 85;

    /// <summary>Returns what is unfair about a difference of a painted level; null if it is fair.</summary>
    public static string? FindFault(PaintedLevel level, int difference)
    {
        var (scene, painter, sprite) = (level.Scene, level.Painter, level.Sprites[difference]);
        SKRectI AsDrawn(SKRectI part) => scene.IsMirrored ? painter.Mirror(part) : part;
        var area = AsDrawn(painter.DifferenceArea(difference));
        Put[] with = [.. scene.Puts.Where(put => put.Difference < 0 || put.Difference == difference == put.New)],
            without = [.. scene.Puts.Where(put => put.Difference < 0 || !put.New)];
        using SKBitmap one = painter.Paint(area, with), other = painter.Paint(area, without);
        return new FairnessRules(painter, area, with, without, put => put.Difference == difference).FindSpriteFault(
            sprite with { Box = AsDrawn(sprite.Box) }, one, other);
    }

    /// <summary>Returns what is unfair about the difference; null if it is fair.</summary>
    /// <param name="sprite">The changed part of the finished picture, before it is mirrored.</param>
    /// <param name="one">The painted area with the difference.</param>
    /// <param name="other">The painted area without the difference.</param>
    public string? FindSpriteFault(DifferenceSprite sprite, SKBitmap one, SKBitmap other)
    {
        DownscaledPicture a = DownscaledPicture.Of(one), b = DownscaledPicture.Of(other);
        bool isMirrored = sprite.Difference.Kind == "mirrored";
        double noticeability = Noticeability.Of(one, other);
        if (isMirrored && (with.Any(put => isIts(put) && UnfairWhenMirrored.Contains(put.Drawing))
            || noticeability * MeasureMirrorDifference(a, b, sprite.Box) < MinMirrorVisibility))
            return "is too small, or too similar when mirrored";
        if (sprite.Difference.Kind == "colour" && Recolouring.Of(a, b).New < MinNewShare) return "only swaps its own colours";
        if (!isMirrored && DownscaledPicture.LargestPiece(a.Width, a.FindChangedPixels(b, VisibleContrast)) < SmallestPiece) return "changes only in small pieces";
        if (sprite.Difference.Kind is "colour" or "detail" && CountSolidSquares(one, other) < MinSolidSquares) return "changes only thin lines";
        if (noticeability < NoticeableWithoutContrast
            && (sprite.Contrast < MinContrast || ColourBlindness.All.Any(blindness => blindness.Contrast(one, other) < MinColourBlindContrast)))
            return "is small and hardly stands out";
        return MeasureVisibleShare(a, b) < MinVisibleShare ? "is mostly hidden by the things in front" : null;
    }

    // Counts the squares, which may overlap, in which every pixel has changed.
    private static int CountSolidSquares(SKBitmap one, SKBitmap other)
    {
        int bodies = 0, width = one.Width;
        // For each column, the number of consecutive changed pixels down to the current row.
        int[] deep = new int[width];
        SKColor[] a = one.Pixels, b = other.Pixels;
        for (int i = 0; i < a.Length; i += width)
        {
            int broad = 0;
            for (int x = 0; x < width; x++)
            {
                SKColor from = a[i + x], to = b[i + x];
                deep[x] = DifferenceSprite.ContrastOf(from.Blue - to.Blue, from.Green - to.Green, from.Red - to.Red) > VisibleContrast ? deep[x] + 1 : 0;
                broad = deep[x] >= SolidSquareSide ? broad + 1 : 0;
                if (broad >= SolidSquareSide) bodies++;
            }
        }
        return bodies;
    }

    private DownscaledPicture PaintDownscaled(IEnumerable<Put> puts)
    {
        using var picture = painter.Paint(area, puts);
        return DownscaledPicture.Of(picture);
    }

    // Returns how much of the change is visible in one piece, from 0 to 1. A thin line may cross the piece.
    private double MeasureVisibleShare(DownscaledPicture a, DownscaledPicture b)
    {
        int front = new[] { with, without }.Where(puts => puts.Any(isIts)).Min(puts => puts.Reverse().TakeWhile(put => !isIts(put)).Count());
        bool[] all = PaintDownscaled(with.SkipLast(front)).FindChangedPixels(PaintDownscaled(without.SkipLast(front)), VisibleContrast),
            seen = a.FindChangedPixels(b, VisibleContrastInLight);
        for (int i = 0; i < seen.Length; i++) seen[i] &= all[i];
        return (double)DownscaledPicture.LargestPiece(a.Width, seen, 2) / Math.Max(1, DownscaledPicture.LargestPiece(a.Width, all, 2));
    }

    // Returns how much a thing and its mirror image differ when placed on top of each other. The outline counts twice.
    private double MeasureMirrorDifference(DownscaledPicture a, DownscaledPicture b, SKRectI box)
    {
        var empty = PaintDownscaled(with.Where(put => !isIts(put)));
        box.Offset(-area.Left, -area.Top);
        bool[] Shape(DownscaledPicture look) =>
            [.. look.FindChangedPixels(empty, VisibleContrast).Select((isSeen, i) => isSeen && box.Contains(look.PlaceOf(i)))];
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
            if (one[i] && !isAlone && a.Contrast(i, b, i + shift) > OtherPartContrast) unlike++;
        }
        return (double)unlike / Math.Max(1, all);
    }

    // Returns twice the centre between the first and the last column of a shape.
    private static int Middle(bool[] shape, int width)
    {
        int left = width, right = 0;
        for (int i = 0; i < shape.Length; i++)
            if (shape[i]) (left, right) = (Math.Min(left, i % width), Math.Max(right, i % width));
        return left + right;
    }
}
