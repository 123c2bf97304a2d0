/*
 * Tests the check that compares the language files with each other and with the keys used in C#
 * sources. The test writes two languages and two source files into one temporary folder, which
 * serves as both arguments of TextsCheck.Run, and compares the full list of reports. Kit.cs
 * declares methods that take texts, and Screen.cs calls them, so the check has to connect
 * declarations in one file with calls in another.
 */
namespace Twinsight.Studio.Tests.Texts;

public sealed class TextsCheckTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("texts-").FullName;

    /// <summary>
    /// English is the default language, so the other one is measured against it, and so are the
    /// keys in the sources.
    /// </summary>
    public TextsCheckTests() => File.WriteAllText(Path.Combine(_folder, "languages.json"),
        """{"FilesList": [{"LanguageCodeFull": "en", "IsDefault": true}, {"LanguageCodeFull": "de"}]}""");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Missing_texts_and_wrong_placeholders_are_reported()
    {
        // Each pair stands for one case. "found" loses {1} in German and is reported, while
        // "month_1_day" differs only in the format of {0}, which is allowed. "bye" is missing in
        // German and "hallo" is missing in English.
        Write("en", ("play", "Play"), ("found", "{0} of {1}"), ("month_1_day", "{0:00} January"), ("bye", "Bye"));
        Write("de", ("play", "Spielen"), ("found", "{0} gefunden"), ("month_1_day", "{0}. Januar"), ("hallo", "Hallo"));
        // The parameters of type Words tell which arguments are keys. They stand at different
        // positions, some are optional, and one is an array in a constructor, so the check cannot
        // rely on a fixed position.
        File.WriteAllText(Path.Combine(_folder, "Kit.cs"), """
            internal static class Labels
            {
                public static Text H2(Node parent, Words words) => Put(parent, 24, words);
                public static SimpleButton Primary(Node parent, Words words, string? icon = null) => Put(parent, words);
                public static PopupBody Put(Node parent, Medallion? medallion = null, Words? title = null) => new(parent);
                public static Sheet PutSheet(Node window, Words title, Words done, float width = 480) => new(window);
                public SegmentedControlsSetupV2(Words[] titles, Action<int>? onClick) => _titles = titles;
            }
            """);
        // Mixes keys with strings that must not be reported: the comments, the constant without
        // [TextKeys], the icon names, the plain text "12" and the argument of Send.
        // "month_{0}_day" is not reported either, because "month_1_day" fits it, while nothing
        // fits "week_{0}". PutRow and Name are declared after their use, so declarations must be
        // known before calls are judged.
        File.WriteAllText(Path.Combine(_folder, "Screen.cs"), """
            /// <summary>Not a key: [TextKeys] "comment".</summary>
            [TextKeys]
            public enum Keys
            {
                play = 0,
                pause, // not yet there
            }

            [TextKeys]
            internal static class Texts
            {
                public const string Found = "found";
                public const string Lost = "lost";
            }

            internal sealed class Screen
            {
                [TextKeys]
                private const string Day = "month_{0}_day", Week = "week_{0}";
                private const string Other = "no key";

                private string Title => _texts.GetValueByKey("title");

                private void Build(Node card)
                {
                    Labels.H2(card, "card_title");
                    Buttons.Primary(card, "play", icon: "life-full");
                    PopupBody.Put(card, new Medallion("shield"), "popup_title",
                        Words.With("popup_text", 12)).Say(Words.Plain("12"));
                    var sheet = PopupFrame.PutSheet(window, "sheet_title", CommonTexts.Ok);
                    PutRow(sheet.Column, isOn ? "row_on" : "row_off");
                    Name("level_name", 12);
                    Send("event_name");
                    tabs.Init(new SegmentedControlsSetupV2(["play", "tab_lost"], null, 0, subscribed: true));
                }

                private static void PutRow(Node column, Words words) => Labels.H2(column, words);

                private string Name([TextKeys] string key, int number) => key + number;

                private void Send(string name) => _log.Add(name);
            }
            """);
        // The order counts too: first the faults between languages, then the missing keys. These
        // do not simply follow the source, since 'popup_text' comes before 'card_title', which is
        // used earlier.
        Assert.Equal(
            [
                "de.json has different placeholders in 'found' than en.json: '{0} gefunden' for '{0} of {1}'.",
                "de.json lacks 'bye'.",
                "de.json has 'hallo', which en.json lacks.",
                "en.json lacks 'pause', which Screen.cs uses.",
                "en.json lacks 'lost', which Screen.cs uses.",
                "en.json lacks 'week_{0}', which Screen.cs uses.",
                "en.json lacks 'title', which Screen.cs uses.",
                "en.json lacks 'popup_text', which Screen.cs uses.",
                "en.json lacks 'card_title', which Screen.cs uses.",
                "en.json lacks 'popup_title', which Screen.cs uses.",
                "en.json lacks 'sheet_title', which Screen.cs uses.",
                "en.json lacks 'row_on', which Screen.cs uses.",
                "en.json lacks 'row_off', which Screen.cs uses.",
                "en.json lacks 'level_name', which Screen.cs uses.",
                "en.json lacks 'tab_lost', which Screen.cs uses.",
            ],
            TextsCheck.Run(_folder, _folder));
    }

    /// <summary>
    /// Keys and values go into the JSON without escaping, so they must not contain quotes or
    /// backslashes. With two dollar signs only double braces are replaced, and a placeholder such
    /// as {0} stays as it is.
    /// </summary>
    private void Write(string language, params (string Key, string Value)[] texts) => File.WriteAllText(Path.Combine(_folder, language + ".json"),
        $$"""{"LocalizationList": [{{string.Join(",", texts.Select(t => $$"""{"Key": "{{t.Key}}", "Value": "{{t.Value}}"}"""))}}]}""");
}
