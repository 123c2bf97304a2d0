/*
 * Checks how a language is picked from a user's wishes and how texts and numbers then follow it.
 * Provider builds five languages in memory and returns an initialized
 * LocalizationTextFileProvider, so the first two tests need no language files; the third writes
 * some to a folder and loads them. Wishes takes the place of the device's language detector and
 * returns the codes it was given, in order of preference. The second test puts a
 * LocalizationController on top of the provider and switches languages through it.
 */
using System.Text;

namespace Twinsight.Framework.Tests.UI;

public sealed class LanguageTests
{
    // The available languages are en, "ptbr,pt", pt, zhhant and fa.
    [Theory]
    [InlineData("pt-BR", "ptbr")]
    [InlineData("pt_BR", "ptbr")]
    [InlineData("pt BR", "ptbr")]
    [InlineData("pt-PT", "ptbr")]
    [InlineData("zh_Hant_TW", "zhhant")]
    [InlineData("zh-TW", "zhhant")]
    [InlineData("xx-YY|fa-IR", "fa")]
    [InlineData("xx", "en")]
    [InlineData("", "en")]
    public void The_first_preferred_language_that_is_available_is_chosen(string wishes, string chosen)
    {
        // A bar separates several wishes. For xx-YY|fa-IR the provider gets two codes, finds no
        // language for xx and takes fa from the second.
        var provider = Provider(wishes.Split('|'));
        Assert.Equal(chosen, provider.GetActualCode());
        Assert.Equal("en", provider.GetDefaultCode());
    }

    [Fact]
    public void A_text_falls_back_to_the_default_language_and_a_missing_key_is_logged()
    {
        using var log = new LogLines();
        var controller = new LocalizationController(Provider("fa"));
        int changes = 0;
        // Counting starts before Initialize, so the total of 3 below spans that call and both
        // calls of SetLanguage.
        controller.OnLanguageChange += () => changes++;
        controller.Initialize();
        Assert.Equal("fa hello", controller.GetValueByKey("hello"));
        Assert.Equal("only en", controller.GetValueByKey("english"));
        Assert.Equal("fa hello", controller.GetValueByKey(new StringBuilder("hello")));
        Assert.Equal("", controller.GetValueByKey("X"));
        // One error is expected, for X. The key english is missing in fa too, but is found in en
        // and therefore not logged.
        Assert.Equal(["<color=red>[LocalizationTextController] Key X not found</color>"], log.Errors);

        // Separators are configured for ar and fa only: fa groups digits with a space, while ptbr
        // below gets commas and a decimal point.
        Assert.Equal("1 234 567", controller.NumberFormatter.FormatNumber(1234567, "N0"));
        controller.SetLanguage("pt");
        Assert.Equal("ptbr hello", controller.GetValueByKey("hello"));
        Assert.Equal("-1,234.5", controller.NumberFormatter.FormatNumber(-1234.5, "N1"));
        controller.SetLanguage("xx");
        Assert.Equal("ptbr", controller.GetActual());
        Assert.Equal(3, changes);
        Assert.Equal(["en", "ptbr", "pt", "pt", "zhhant", "fa"], controller.GetLanguagesList());
        Assert.Equal(["en", "ptbr", "pt", "zhhant", "fa"], controller.GetLanguagesListUnique());
    }

    [Fact]
    public void A_language_without_a_font_on_this_computer_is_not_chosen()
    {
        using var app = new Headless(device: new Reader());
        string folder = app.App.Files.Folder;
        // The second name uses a character that no font contains.
        File.WriteAllText(Path.Combine(folder, "languages.json"), """
            {"FilesList": [{"LanguageCodeFull": "en", "Name": "English", "IsDefault": true}, {"LanguageCodeFull": "xx", "Name": "\uDBFF\uDFF0"},
                {"LanguageCodeFull": "de", "Name": "Deutsch"}]}
            """);
        // The files have to exist before Load reads the folder. As xx has a valid file too, only
        // its unreadable name can rule it out.
        foreach (var code in (string[])["en", "xx", "de"]) File.WriteAllText(Path.Combine(folder, code + ".json"), """{"LocalizationList": []}""");
        var languages = LocalizationRichFiles.Load(folder);
        Assert.Equal(["en", "de"], languages.FilesList.Where(static l => l.IsReadable).Select(static l => l.LanguageCode));
        var provider = new LocalizationTextFileProvider(new Wishes(["xx", "de"]), languages, null);
        provider.Initialize();
        Assert.Equal("de", provider.GetActualCode());
    }

    private static LocalizationTextFileProvider Provider(params string[] wishes)
    {
        // The order matters: pt is offered by the second and the third entry, and the second,
        // ptbr, wins.
        var languages = new LocalizationTextFiles
        {
            FilesList =
            [
                Language("en", """, {"Key": "english", "Value": "only en"}""") with { IsDefault = true },
                Language("ptbr,pt"), Language("pt"), Language("zhhant"), Language("fa"),
            ],
        };
        var separators = new CultureInfoConfig { CulturesInfo = [new("ar,fa", [new(SeparatorType.NumberGroupSeparator, " ")])] };
        var provider = new LocalizationTextFileProvider(new Wishes(wishes), languages, separators);
        provider.Initialize();
        return provider;
    }

    /// <summary>
    /// The value starts with the first code, so "ptbr,pt" gives "ptbr hello" and shows which entry
    /// was used. The text in more is inserted right after the first object and must therefore begin
    /// with a comma.
    /// </summary>
    private static LocalizationTextFile Language(string codes, string more = "") =>
        new(codes, $$"""{"LocalizationList": [{"Key": "hello", "Value": "{{codes.Split(',')[0]}} hello"}{{more}}]}""");

    private sealed class Wishes(string[] codes) : ILanguageDetector
    {
        public IReadOnlyList<string> GetLocalizationCodes() => codes;
    }

    /// <summary>A device that checks whether its fonts contain a text.</summary>
    private sealed class Reader : Device
    {
        public override bool CanWrite(string text) => Fonts.CanWrite(text);
    }
}
