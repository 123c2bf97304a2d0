namespace Twinsight.Engine.Tests.Texts;

public sealed class ArabicTextTests
{
    // The expected text is written in the order of the screen, from left to right.
    [Theory]
    // marhaba, "hello": has every form that a letter can take.
    [InlineData("\u0645\u0631\u062D\u0628\u0627", "\uFE8E\uFE92\uFEA3\uFEAE\uFEE3")]
    // as-salam, "peace": lam and alef become one character, here joined to the previous one.
    [InlineData("\u0627\u0644\u0633\u0644\u0627\u0645", "\uFEE1\uFEFC\uFEB4\uFEDF\uFE8D")]
    // la, "no": lam and alef alone.
    [InlineData("\u0644\u0627", "\uFEFB")]
    // al-'an, "now": lam with alef madda.
    [InlineData("\u0627\u0644\u0622\u0646", "\uFEE5\uFEF5\uFE8D")]
    // kitab, "book", with its vowel marks, which stay with their letters and don't separate them.
    [InlineData("\u0643\u0650\u062A\u064E\u0627\u0628", "\uFE8F\uFE8E\uFE98\u064E\uFEDB\u0650")]
    // shay', "thing": hamza is never joined.
    [InlineData("\u0634\u064A\u0621", "\uFE80\uFEF2\uFEB7")]
    public void Arabic_letters_are_joined_and_reversed(string word, string shown) => Assert.Equal(shown, ArabicText.Shape(word));

    // B stands for the letter beh by itself, J for jeem.
    [Theory]
    [InlineData("B J", "J B")]
    [InlineData("B 1,234.5 J", "J 1,234.5 B")]
    [InlineData("B 12:30", "12:30 B")]
    [InlineData("B -5 J", "J -5 B")]
    [InlineData("B \u00D74", "\u00D74 B")]
    [InlineData("B (J)", "(J) B")]
    [InlineData("B Open Sans 2 J", "J Open Sans 2 B")]
    [InlineData("B {0}/{1}", "{1}/{0} B")]
    [InlineData("B!\nJ", "!B\nJ")]
    [InlineData("Level 3 (new)", "Level 3 (new)")]
    [InlineData("<color=red>B</color> J", "J <color=red>B</color>")]
    [InlineData("B <link=a>J <size=9>12</size></link> J", "J <link=a><size=9>12</size> J</link> B")]
    [InlineData("<color=red>B\nJ</color>", "<color=red>B</color>\n<color=red>J</color>")]
    public void Lines_run_from_right_to_left_but_numbers_latin_words_and_tags_stay_whole(string text, string shown)
    {
        string shaped = ArabicText.Shape(text.Replace('B', '\u0628').Replace('J', '\u062C'));
        Assert.Equal(shown, shaped.Replace('\uFE8F', 'B').Replace('\uFE9D', 'J'));
    }

    [Fact]
    public void Eastern_digits_are_used_on_request_but_not_in_tags_and_placeholders()
    {
        Assert.Equal("<size=12>\u0661\u0662/\u0665</size> {0}", ArabicText.Shape("<size=12>12/5</size> {0}", easternDigits: true));
        Assert.Equal("\u0663\u0660 \uFE8F", ArabicText.Shape("\u0628 30", easternDigits: true));
    }
}
