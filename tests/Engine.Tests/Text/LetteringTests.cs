/*
 * Checks how text is drawn and measured with a lettering, here red letters with a green rim. Each
 * test puts a text into a field; some draw it and judge the pixels by colour, others ask the text
 * only for its lines, font size or width. The colour checks at the end sort pixels into letter,
 * rim and ground, and a flood fill counts the connected areas of one kind.
 */
using Twinsight.Engine.Tests.Draw;

namespace Twinsight.Engine.Tests.Texts;

public sealed class LetteringTests : DrawTest
{
    private static readonly SKColor Letter = new(0xFF, 0, 0), Rim = new(0, 0xFF, 0);
    /// <summary>
    /// Pure red and pure green let one colour channel decide what a pixel belongs to.
    /// </summary>
    private static readonly Lettering Look = new(Letter, Letter, Letter, Rim, Rim, SKColor.Empty);

    /// <summary>The outline that thickens the letters must not fill dots, accents or holes, and the rim must have no gaps.</summary>
    [Theory]
    [InlineData("i", 2, 1)]
    [InlineData("ö", 3, 2)]
    [InlineData("ñ", 2, 1)]
    [InlineData("!", 2, 1)]
    [InlineData("é", 2, 2)]
    [InlineData("O", 1, 2)]
    [InlineData("8", 1, 3)]
    [InlineData("ff", 2, 1)]
    public void The_parts_of_a_letter_stay_apart(string letter, int parts, int rims)
    {
        Put(new Text(letter, 60, 800, SKColors.White) { Align = TextAlign.Centred, Lettering = Look, LetterSpacing = 0.1f });
        using var picture = Picture();
        // For an O, the red ring is one part and the green rim shows twice: around the ring and in
        // its hole. The single ground area means that the rim must cover the hole.
        Assert.Equal((parts, rims, 1), (Count(picture, IsLetter), Count(picture, IsRim), Count(picture, IsGround)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Letters_appear_one_after_another_from_the_start_of_the_line(bool readsFromRight)
    {
        var text = Put(new Text("H H H", 24, 800, SKColors.White) { Align = TextAlign.Centred, Lettering = Look, ReadsFromRight = readsFromRight });
        int[] Seen(float written)
        {
            text.VisiblePart = written;
            using var picture = Picture();
            // The first number is for the half where reading starts: the left one normally, the
            // right one when the text reads from the right.
            int[] halves = [0, 0];
            for (int y = 0; y < 100; y++)
                for (int x = 0; x < 100; x++)
                    if (IsLetter(picture.GetPixel(x, y))) halves[(x < 50) == readsFromRight ? 1 : 0]++;
            return halves;
        }
        Assert.Equal([0, 0], Seen(0));
        Assert.True(Seen(0.5f) is var half && half[0] > 2 * half[1], string.Join(" ", half));
        int[] all = Seen(1);
        Assert.Equal(all[0], all[1], all[0] / 4f);
    }

    [Theory]
    [InlineData("HHHH HHH HHH", 2)]
    [InlineData("HHHHH HHHHH HHHHH", 3)]
    public void A_headline_shrinks_slightly_to_avoid_a_third_line(string words, int lines)
    {
        var text = Put(new Text(words, 20, 800, SKColors.White) { Lettering = Look, MinFontSize = 5, HasEvenLines = true });
        text.Node.Height = text.PreferredSize(100).Y;
        Assert.Equal(lines, text.LinesOf(words).Count);
        Assert.InRange(text.ShownFontSize, 15, 20);
    }

    /// <summary>Letter spacing would break the line that joins Arabic letters.</summary>
    [Fact]
    public void Joined_letters_get_no_letter_spacing()
    {
        // Latin letters are enough here, because the reading direction that is set decides about
        // the spacing, not the characters.
        var text = Put(new Text("Hamburg", 20, Lettering.Thin.Weight, SKColors.White) { ReadsFromRight = true });
        float plain = text.PreferredWidth;
        text.Lettering = Look;
        Assert.Equal(plain, text.PreferredWidth);
        text.ReadsFromRight = false;
        Assert.True(text.PreferredWidth > plain + 5);
    }

    private static bool IsLetter(SKColor color) => color.Red > 140;

    private static bool IsRim(SKColor color) => color.Green > 140;

    /// <summary>
    /// Values from 100 to 140 belong to no group, so an even blend of red and green, about 127
    /// each, extends neither a letter nor the rim nor the ground.
    /// </summary>
    private static bool IsGround(SKColor color) => color is { Red: < 100, Green: < 100 };

    /// <summary>Returns the number of connected areas in the picture.</summary>
    private static int Count(SKBitmap picture, Func<SKColor, bool> isPart)
    {
        var seen = new bool[picture.Width, picture.Height];
        var next = new Stack<(int X, int Y)>();
        int count = 0;
        for (int top = 0; top < picture.Height; top++)
        {
            for (int left = 0; left < picture.Width; left++)
            {
                int size = 0;
                next.Push((left, top));
                while (next.TryPop(out var place))
                {
                    var (x, y) = place;
                    // The bounds are tested first, as neither the array nor the picture can be
                    // read outside them. Areas that touch only at a corner count as two, since no
                    // diagonal neighbour is pushed.
                    if (x < 0 || y < 0 || x >= picture.Width || y >= picture.Height || seen[x, y] || !isPart(picture.GetPixel(x, y))) continue;
                    seen[x, y] = true;
                    size++;
                    next.Push((x + 1, y));
                    next.Push((x - 1, y));
                    next.Push((x, y + 1));
                    next.Push((x, y - 1));
                }
                // Single pixels are skipped: they may be a blend of two areas.
                if (size > 2) count++;
            }
        }
        return count;
    }
}
