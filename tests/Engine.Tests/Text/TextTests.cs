/*
 * Checks the layout and drawing of text: widths, line breaks, shrinking, alignment, overflow,
 * links, fonts and redrawing. Most tests put a text into a field, 100 units wide and high unless
 * they give a size, and change its properties between assertions, so the text must measure itself
 * anew after each change. Lines are compared as ranges of the source string, which still contains
 * its tags. Where only the result on the screen counts, the tests draw a picture and measure the
 * bounds of its ink.
 */
using Twinsight.Engine.Tests.Draw;

namespace Twinsight.Engine.Tests.Texts;

public sealed class TextTests : DrawTest
{
    private const string Sentence = "Tap what differs before the time runs out.";

    [Fact]
    public void Character_widths_add_up_to_the_preferred_width_and_tags_have_no_width()
    {
        var text = Put(new Text("Tap <color=red>what</color>", 20, 700, SKColors.White));
        var widths = text.CharacterWidths();
        Assert.Equal(text.Content.Length, widths.Length);
        Assert.Equal(text.PreferredWidth, widths.Sum(), 0.1f);
        // The opening tag fills the indexes 4 to 14, after the four characters of "Tap ". Tags
        // keep their entries in the array, with width 0, so that an index is valid for both the
        // content and the widths.
        Assert.All(widths[4..15], w => Assert.Equal(0, w));

        float tagged = text.PreferredWidth;
        text.Content = "Tap what";
        Assert.Equal(tagged, text.PreferredWidth, 0.1f);
        text.Content = "Tap <size=200%>what</size>";
        Assert.True(text.PreferredWidth > tagged * 1.4f);
        text.Content = "Tap <what>";
        // This is no known tag, so its bracket at index 4 is shown as an ordinary character and
        // has a width.
        Assert.True(text.CharacterWidths()[4] > 0);
    }

    [Theory]
    [InlineData(Sentence)]
    [InlineData("Tap <color=red>what differs</color> before <size=80%>the time</size> runs out.")]
    [InlineData("\uFEF1\uFEAD\uFE8D \uFEF1\uFEAD\uFE8D\uFEF1 \uFEF1\uFEAD\uFE8D \uFEF1\uFEAD\uFE8D\uFEF1 \uFEF1\uFEAD \uFEF1\uFEAD\uFE8D\uFEF1")]
    public void Lines_break_between_words_and_contain_the_whole_text(string sentence)
    {
        var text = Put(new Text("", 16, 400, SKColors.White));
        var lines = text.LinesOf(sentence);
        Assert.True(lines.Count > 1);
        // Joined together, the ranges must give back the sentence, so the space at a break belongs
        // to a line too and no tag is lost.
        Assert.Equal(sentence, string.Concat(lines.Select(l => sentence.Substring(l.First, l.Count))));
        Assert.All(lines, l => Assert.InRange(l.Width, 1, 100));
        // A line may also start right behind a tag, hence the bracket beside the space.
        Assert.All(lines.Skip(1), l => Assert.Contains(sentence[l.First - 1], " >"));
        text.Content = sentence;
        Assert.Equal(text.PreferredHeight, lines.Sum(l => l.Height), 0.01f);

        text.Wraps = false;
        Assert.Equal(text.PreferredHeight, Assert.Single(text.LinesOf(sentence)).Height, 0.001f);
        text.LineHeight = 1.5f;
        // One line of font size 16 with a line height of 1.5 gives 24.
        Assert.Equal(24, text.PreferredHeight, 0.01f);
    }

    [Theory]
    [InlineData("この日の絵はまだ準備中です", "この日の|絵はまだ|準備中です")]
    [InlineData("今もう一度お試し", "今もう一度|お試し")]
    [InlineData("ヘルプをご覧ください", "ヘルプを|ご覧ください")]
    [InlineData("目標にはネット接続！", "目標には|ネット接続！")]
    [InlineData("カードは1枚ずつ", "カードは|1枚ずつ")]
    public void Japanese_lines_break_between_phrases(string text, string lines)
    {
        var field = Put(new Text(text, 15.5f, 400, SKColors.White));
        // The width of a character depends on the font, and this computer may have no Japanese one.
        field.Wraps = false;
        // The field becomes one unit wider than the widest expected phrase, measured with wrapping
        // off so that each phrase is a single line. The breaks then depend on the phrases and not
        // on the font.
        field.Node.Width = lines.Split('|').Max(line => Assert.Single(field.LinesOf(line)).Width) + 1;
        field.Wraps = true;
        Assert.Equal(lines, string.Join('|', field.LinesOf(text).Select(l => text.Substring(l.First, l.Count))));
        Assert.Equal(text.Length, field.CharacterWidths().Length);
    }

    [Theory]
    [InlineData("one\ntwo", "one|two")]
    [InlineData("one\r\ntwo", "one|two")]
    [InlineData("one\n\ntwo", "one||two")]
    [InlineData("<color=red>one\n</color>two", "<color=red>one|</color>two")]
    [InlineData("\uFE8F\n\uFE9D", "\uFE8F|\uFE9D")]
    public void A_line_break_character_is_part_of_no_line(string text, string lines)
    {
        var field = Put(new Text(text, 16, 400, SKColors.White));
        // An empty line still counts as a line, with a range of no characters, and the two
        // characters of a Windows line break make only one break.
        Assert.Equal(lines, string.Join('|', field.LinesOf(text).Select(l => text.Substring(l.First, l.Count))));
    }

    [Fact]
    public void Text_shrinks_to_fit_its_field_without_breaking_words()
    {
        var text = Put(new Text("Weiterspielen", 40, 800, SKColors.White) { MinFontSize = 5 }, 0, 0, 80, 30);
        // The ink must come close to the right edge at 80: the text shrinks only as far as it has
        // to.
        using (var picture = Picture()) Assert.InRange(Ink(picture).Right, 70, 80);
        Assert.InRange(text.ShownFontSize, 5, 15);
        Assert.Single(text.LinesOf(text.Content));

        text.Content = "OK";
        Picture().Dispose();
        // For two letters, the height of 30 limits the size and no longer the width, so the text
        // grows again when its content gets shorter.
        Assert.InRange(text.ShownFontSize, 18, 23);
    }

    [Fact]
    public void Text_that_may_shrink_asks_for_no_extra_lines_for_broken_words()
    {
        var text = Put(new Text("Weiterspielen", 40, 800, SKColors.White));
        // At size 40 the word is wider than 100 and gets broken, which takes at least two lines.
        Assert.True(text.PreferredSize(100).Y > 60);
        text.MinFontSize = 5;
        Assert.InRange(text.PreferredSize(100).Y, 10, 25);
        // The smallest width is that of the word at the smallest font size: 13 letters of about 3
        // units each at size 5 make roughly 39.
        Assert.InRange(text.MinWidth, 30, 45);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(-0.02f)]
    public void Text_fits_into_its_own_preferred_width(float spacing)
    {
        var text = Put(new Text("HH HH", 16, 800, SKColors.White) { LetterSpacing = spacing });
        // Measuring and line breaking must treat the spacing behind the last letter alike;
        // otherwise the second word would drop to a new line in a field of exactly this width.
        text.Node.Width = text.PreferredSize(float.PositiveInfinity).X;
        Assert.Single(text.LinesOf(text.Content));
    }

    [Fact]
    public void The_first_line_of_right_to_left_text_holds_the_end_of_the_shaped_string()
    {
        var text = Put(new Text("HHHHHHHH HH", 16, 400, SKColors.White) { ReadsFromRight = true });
        var lines = text.LinesOf(text.Content);
        Assert.Equal(2, lines.Count);
        // Shaped text is stored in screen order, so reading begins at the end of the string: the
        // first line holds the short "HH", the second one the eight letters.
        Assert.True(lines[0].Width < lines[1].Width / 2);
        Assert.Equal(text.PreferredSize(100).Y, MathF.Ceiling(lines.Sum(l => l.Height)));
    }

    [Theory]
    [InlineData(HorizontalAlign.Left, VerticalAlign.Top, 0, 0)]
    [InlineData(HorizontalAlign.Centre, VerticalAlign.Capline, 0.5f, 0.5f)]
    [InlineData(HorizontalAlign.Geometry, VerticalAlign.Midline, 0.5f, 0.5f)]
    [InlineData(HorizontalAlign.Right, VerticalAlign.Bottom, 1, 1)]
    public void Text_is_aligned_in_its_field(HorizontalAlign across, VerticalAlign down, float x, float y)
    {
        Put(new Text("HH", 20, 800, SKColors.White) { Align = new(across, down) });
        using var picture = Picture();
        var ink = Ink(picture);
        // The factor is the share of the free space that lies before the ink. Ink 30 wide, when
        // centred, starts at 0.5 * (100 - 30) = 35.
        Assert.Equal(x * (100 - ink.Width), ink.Left, 2.5f);
        // Above and below capital letters there is room for accents and descenders.
        Assert.Equal(y * (100 - ink.Height), ink.Top, down is VerticalAlign.Top or VerticalAlign.Bottom ? 9f : 1f);
    }

    [Fact]
    public void Justified_lines_reach_both_edges_except_the_last_one()
    {
        Put(new Text("HH HH HH HH HH", 20, 800, SKColors.White) { Align = new(HorizontalAlign.Justified), LineHeight = 1.5f });
        using var picture = Picture();
        SKRectI Line(int top)
        {
            using var line = new SKBitmap();
            picture.ExtractSubset(line, SKRectI.Create(0, top, 100, 30));
            return Ink(line);
        }
        Assert.InRange(Line(0).Right, 96, 100);
        Assert.InRange(Line(30).Right, 96, 100);
        Assert.InRange(Line(60).Right, 20, 40);
    }

    [Theory]
    [InlineData(TextOverflow.Run, true)]
    [InlineData(TextOverflow.Cut, false)]
    [InlineData(TextOverflow.Dots, false)]
    public void Long_text_leaves_its_field_only_when_allowed(TextOverflow overflow, bool leaves)
    {
        Put(new Text(Sentence, 16, 400, SKColors.White) { Overflow = overflow }, 0, 0, 60, 40);
        using var picture = Picture();
        // The field ends at 40; the six units below it are tolerance.
        Assert.Equal(leaves, Ink(picture).Bottom > 46);
    }

    [Fact]
    public void Links_are_found_by_position_and_characters_keep_their_order()
    {
        // Arabic text that is already in screen order; a text layout would reverse the two letters by default.
        var text = Put(new Text("<link=first>\uFE8F</link> <link=second>\uFE9D</link>", 30, 400, SKColors.White));
        // Positions count from the centre of the field with y pointing up, so the text starts at x
        // = -50 and its line lies half a text height below the top at 50.
        float middle = text.PreferredWidth / 2, line = 50 - text.PreferredHeight / 2;
        Assert.Equal("first", text.LinkAt(new(-45, line)));
        Assert.Null(text.LinkAt(new(-50 + middle * 2 + 5, line)));
        Assert.Null(text.LinkAt(new(-45, -40)));
        Assert.Equal("second", text.LinkAt(new(-50 + middle * 2 - 4, line)));
    }

    [Fact]
    public void Fonts_can_be_added_and_removed_at_run_time()
    {
        var text = Put(new Text(Sentence, 16, 400, SKColors.White) { Family = "Downloaded" });
        float standard = text.PreferredWidth;
        // Data that is no font must leave the family name usable, as the next call adds a real
        // font under it.
        Assert.Throws<InvalidDataException>(() => Fonts.Add("Downloaded", 400, "no font"u8));
        Fonts.Add("Downloaded", 400, File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans_Condensed-Regular.ttf")));
        // The same text object must notice the new font by itself: nothing is set on it between
        // the measurements.
        Assert.True(text.PreferredWidth < standard * 0.9f);
        Fonts.Remove("Downloaded");
        Assert.Equal(standard, text.PreferredWidth);
    }

    [Fact]
    public void Text_is_redrawn_once_after_it_stops_moving()
    {
        var text = Put(new Text("HH", 20, 800, SKColors.White));
        Picture().Dispose();
        Assert.False(App.NeedsDrawing);

        text.Node.Offset += new Vector2(0, 0.4f);
        Step();
        Picture().Dispose();
        Step(10);
        // The drawing after the move isn't the last one: once the text has rested, it asks for
        // exactly one more.
        Assert.True(App.NeedsDrawing);
        Picture().Dispose();
        Step(10);
        Assert.False(App.NeedsDrawing);
    }
}
