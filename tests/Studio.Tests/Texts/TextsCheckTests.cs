namespace Twinsight.Studio.Tests.Texts;

public sealed class TextsCheckTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("texts-").FullName;

    public TextsCheckTests() => File.WriteAllText(Path.Combine(_folder, "languages.json"),
        """{"FilesList": [{"LanguageCodeFull": "en", "IsDefault": true}, {"LanguageCodeFull": "de"}]}""");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Everything_that_a_player_would_miss_is_named()
    {
        Write("en", ("play", "Play"), ("found", "{0} of {1}"), ("month_1_day", "{0} January"), ("bye", "Bye"));
        Write("de", ("play", "Spielen"), ("found", "{0} gefunden"), ("month_1_day", "{0}. Januar"), ("hallo", "Hallo"));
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
                    tabs.Init(new SegmentedControlsSetupV2(["play", "tab_lost"], null, 0, subscribed: true));
                }
            }
            """);
        Assert.Equal(
            [
                "de.json has other place holders in 'found' than en.json: '{0} gefunden' for '{0} of {1}'.",
                "de.json lacks 'bye'.",
                "de.json has 'hallo', which en.json lacks.",
                "en.json lacks 'pause', which Screen.cs uses.",
                "en.json lacks 'lost', which Screen.cs uses.",
                "en.json lacks 'week_{0}', which Screen.cs uses.",
                "en.json lacks 'title', which Screen.cs uses.",
                "en.json lacks 'popup_text', which Screen.cs uses.",
                "en.json lacks 'card_title', which Screen.cs uses.",
                "en.json lacks 'popup_title', which Screen.cs uses.",
                "en.json lacks 'tab_lost', which Screen.cs uses.",
            ],
            TextsCheck.Run(_folder, _folder));
    }

    private void Write(string language, params (string Key, string Value)[] texts) => File.WriteAllText(Path.Combine(_folder, language + ".json"),
        $$"""{"LocalizationList": [{{string.Join(",", texts.Select(t => $$"""{"Key": "{{t.Key}}", "Value": "{{t.Value}}"}"""))}}]}""");
}
