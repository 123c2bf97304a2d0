namespace Twinsight.Engine.Tests.Texts;

public sealed class ArabicTextTests
{
    // What is expected is written as it stands on the screen, from left to right.
    [Theory]
    // marhaba, "hello": every kind of form.
    [InlineData("\u0645\u0631\u062D\u0628\u0627", "\uFE8E\uFE92\uFEA3\uFEAE\uFEE3")]
    // as-salam, "peace": lam and alef become one letter, here joined to the one before.
    [InlineData("\u0627\u0644\u0633\u0644\u0627\u0645", "\uFEE1\uFEFC\uFEB4\uFEDF\uFE8D")]
    // la, "no": the two by themselves.
    [InlineData("\u0644\u0627", "\uFEFB")]
    // al-'an, "now": lam with the alef that has a wave.
    [InlineData("\u0627\u0644\u0622\u0646", "\uFEE5\uFEF5\uFE8D")]
    // kitab, "book", with all its vowel marks, which stay with their letters and don't part them.
    [InlineData("\u0643\u0650\u062A\u064E\u0627\u0628", "\uFE8F\uFE8E\uFE98\u064E\uFEDB\u0650")]
    // shay', "thing": hamza joins nothing.
    [InlineData("\u0634\u064A\u0621", "\uFE80\uFEF2\uFEB7")]
    public void Words_are_joined_and_turned_around(string word, string shown) => Assert.Equal(shown, ArabicText.Shape(word));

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
    public void Lines_are_read_from_the_right_but_numbers_words_and_tags_stay_whole(string text, string shown)
    {
        string shaped = ArabicText.Shape(text.Replace('B', '\u0628').Replace('J', '\u062C'));
        Assert.Equal(shown, shaped.Replace('\uFE8F', 'B').Replace('\uFE9D', 'J'));
    }

    [Fact]
    public void Eastern_digits_come_on_request_but_not_into_tags_and_place_holders()
    {
        Assert.Equal("<size=12>\u0661\u0662/\u0665</size> {0}", ArabicText.Shape("<size=12>12/5</size> {0}", easternDigits: true));
        Assert.Equal("\u0663\u0660 \uFE8F", ArabicText.Shape("\u0628 30", easternDigits: true));
    }
}
