/*
 * Checks that texts, and the elements around them, follow changes of language, content, theme and
 * value. The constructor writes a small set of language files to a temporary folder and starts a
 * localization controller on them, so the tests know every text exactly. Most tests put an element
 * on the stage, change something and step the game before they measure, since layout is done in
 * frames. Disposing removes the stage and the folder.
 */
namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class LabelTests : IDisposable
{
    private readonly ElementStage _stage = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("labels-").FullName;
    private readonly LocalizationController _language;

    public LabelTests()
    {
        // The files must be complete before the provider below reads them.
        Write("languages",
            """{"FilesList": [{"LanguageCodeFull": "en", "IsDefault": true}, {"LanguageCodeFull": "de"}, {"LanguageCodeFull": "ar", "IsArabic": true}]}""");
        Write("en", """{"LocalizationList": [{"Key": "ok", "Value": "OK"}, {"Key": "level", "Value": "Level {0}"}]}""");
        // The German level text is much longer than the English one, which makes a button grow,
        // while "ok" is the same in all three languages.
        Write("de", """{"LocalizationList": [{"Key": "ok", "Value": "OK"}, {"Key": "level", "Value": "Das ist Stufe {0}"}]}""");
        Write("ar", """{"LocalizationList": [{"Key": "ok", "Value": "OK"}, {"Key": "level", "Value": "{0}"}, {"Key": "story", "Value": "نعتذر عن ذلك حاول مجددا بعد قليل وإن تكرر الأمر فراسلنا وسنساعدك"}]}""");
        var provider = new LocalizationTextFileProvider(new LanguageDetector(_stage.Game.App.Device), LocalizationRichFiles.Load(_folder), null);
        provider.Initialize();
        _language = new LocalizationController(provider);
        _language.Initialize();
    }

    public void Dispose()
    {
        _stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void A_label_follows_the_language_and_its_button_grows_with_the_text()
    {
        var button = Buttons.Primary(_stage.Screen, Words.Format("level", 12)).At(100, 100);
        var label = button.Node.GetBelow<Text>()!; // every button has a text
        _stage.Game.Step();
        Assert.Equal("Level 12", label.Content);
        float width = button.Node.Width;
        _language.SetLanguage("de");
        _stage.Game.Step();
        Assert.Equal("Das ist Stufe 12", label.Content);
        Assert.True(button.Node.Width > width + 50);
        // The button keeps its left edge when its width changes.
        Assert.Equal(100, button.Node.ToScreen(button.Node.Rect.Min).X, 0.01f);

        // Plain words replace the key, so the next change of language has nothing to look up and
        // must leave them alone.
        label.SetText(Words.Plain("12"));
        _language.SetLanguage("en");
        Assert.Equal("12", label.Content);
        // A bare string is taken as a key, unlike plain words, so "ok" becomes "OK".
        label.SetText("ok");
        Assert.Equal("OK", label.Content);
    }

    [Fact]
    public void Neighbours_in_a_row_move_when_a_label_gets_longer()
    {
        var row = new Node("Row", _stage.Screen) { Size = new Vector2(600, 60) };
        row.Add(new Row { Spacing = 10 });
        var button = Buttons.Primary(row, Words.Plain(""));
        var next = Buttons.Round(row, "gear");
        _stage.Game.Step();
        float width = button.Node.Width;
        button.Node.GetBelow<Text>()?.SetText(Words.Plain("Now there are some"));
        _stage.Game.Step();
        Assert.True(button.Node.Width > width + 100);
        // The neighbour starts where the button ends plus the row's spacing of 10, measured from
        // the row's left edge.
        Assert.Equal(button.Node.Width + 10, next.Node.WorldPoint(next.Node.Rect.Min).X - row.WorldPoint(row.Rect.Min).X, 0.01f);
    }

    [Fact]
    public void The_lines_of_an_Arabic_text_are_in_reading_order()
    {
        // Only the Arabic file has a text for this key, so the story arrives with the change of
        // language.
        var popup = PopupBody.Put(_stage.Screen, text: "story");
        _language.SetLanguage("ar");
        _stage.Game.Step(3);
        var text = popup.Text!; // set because the popup has a text
        // The text has to wrap, or the order of its lines wouldn't be tested.
        Assert.InRange(text.LinesOf(text.Content).Count, 2, 3);
        // Shaped Arabic is stored from left to right, so the first word is at the end.
        Assert.EndsWith(ArabicText.Shape("نعتذر"), text.Content);
        Assert.True(text.ReadsFromRight);
        // Plain text that isn't a key, such as a name from a server, is shaped too.
        text.SetText(Words.Plain("نعتذر"));
        Assert.Equal(ArabicText.Shape("نعتذر"), text.Content);
    }

    [Fact]
    public void A_text_that_is_the_same_in_every_language_keeps_its_place()
    {
        var row = new Node("Row", _stage.Screen).At(0, 0, 400, 50);
        row.Add(new Row());
        Pictures.Icon(row, "check", 40);
        var label = Labels.H2(row, "ok");
        _stage.Game.Step();
        var place = label.Node.Offset;
        // The label stands to the right of the icon, which is 40 wide.
        Assert.True(place.X > 40);
        _language.SetLanguage("ar");
        _stage.Game.Step();
        // Arabic flips the label by a scale of -1 and must not touch its offset. Both languages
        // show "OK", so a moved label couldn't be explained by a new text width.
        Assert.Equal((place, -1), (label.Node.Offset, label.Node.Scale.X));
        Assert.Equal(-1, row.Children[0].Scale.X);
        _language.SetLanguage("en");
        _stage.Game.Step();
        Assert.Equal((place, 1), (label.Node.Offset, label.Node.Scale.X));
    }

    [Fact]
    public void Open_elements_change_their_colours_with_the_theme()
    {
        var cell = LevelCell.Put(_stage.Screen).At(0, 0, 150, 150);
        cell.ShowLocked();
        var counter = Counter.Put(_stage.Screen, "coin", 100).At(200, 0);
        var secondary = Buttons.Secondary(_stage.Screen, Words.Plain("Menu")).At(200, 100);
        _stage.Game.Step();
        ThemeManager.ThemeStatic = 1;
        // The expected tones are read after the switch and no frame runs in between, so the
        // elements must already have their new colours.
        Assert.Equal(Tones.Surface, counter.Node.Get<Plate>()!.Color);
        Assert.Equal(Tones.Ink, counter.Node.GetBelow<Text>()!.Color);
        Assert.Equal((Tones.Surface, Tones.Lip), (secondary.Node.GetBelow<Plate>()!.Color, secondary.Node.GetBelow<Plate>()!.Lip.Color));
        Assert.Equal(Tones.Surface, cell.Print.Find("Label")?.Get<Graphic>()?.Color);
    }

    [Fact]
    public void A_counter_counts_up_to_its_new_value()
    {
        var counter = Counter.Put(_stage.Screen, "coin", 1000).At(200, 0);
        var text = counter.Node.GetBelow<Text>()!; // every counter has a text
        counter.Value = 1250;
        _stage.Game.StepSeconds(0.2);
        // After 0.2 seconds the counter has covered at least 100 of the 250 steps but hasn't
        // arrived; after 0.4 seconds it has. The thousands separator is removed so that the number
        // can be parsed.
        Assert.InRange(int.Parse(text.Content.Replace(",", "")), 1100, 1249);
        _stage.Game.StepSeconds(0.2);
        Assert.Equal("1,250", text.Content);
    }

    private void Write(string name, string json) => File.WriteAllText(Path.Combine(_folder, name + ".json"), json);
}
