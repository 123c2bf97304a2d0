/*
 * Checks that the look of an event, meaning its colours, fonts, texts and pictures, comes from its
 * packages and falls back to the theme or the game where a package has nothing. The tests put
 * packages on the stage's server first, then call Start, and only then read the event's data or
 * open its screen, so a package set after Start is not what they cover. Colours are read through
 * the static ThemeManager, while pictures are told apart by painting each one in its own shade of
 * grey and reading that shade back.
 */
using System.Text;
using System.Text.Json.Nodes;

namespace Twinsight.LiveOps.Tests;

/// <summary>Tests the colours, fonts and pictures that an event's packages give to its screens.</summary>
public sealed class LookTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so packages and wins on this
    /// stage don't reach the next test. Static state such as ThemeManager.ThemeStatic is not
    /// covered by that.
    /// </summary>
    private readonly EventsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void An_event_changes_the_look_of_its_screen_and_leaves_the_rest_to_the_theme()
    {
        // Type 1 is the postcard screen, which has the letters examined below. It has to match the
        // type given to CompleteTutorial, or the tutorial would not count as seen for this screen.
        _stage.Server.Event["seasonal_type"] = 1;
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: [5, 10]);
        // The title colour is given twice: #112233 in the bundle's own list, and #AABBCC in the
        // settings stored under the path "Night", to which the theme name "dark" points. The two
        // values show which source is in use.
        _stage.Server.Packs["packs/73"] = new AssetPackageWriter()
            .Add("LiveOpsBundleData", """
                {"EventTopColor": "#6852C8", "EventBottomColor": "#EFA5C4", "ThemeSettings": [{"ThemeName": "dark", "ThemePath": "Night"}],
                 "CustomColors": [{"Key": "liveops_title_text", "Color": "#112233"}, {"Key": "liveops_button_bg", "Color": "#445566"}],
                 "Postcards": {"Levels": {"Difficulties":
                    [{"Difficulty": 1, "BackgroundColor": "#010203", "MainColor": "#040506", "ProgressBackgroundColor": "#070809"}]}}}
                """u8.ToArray())
            .Add("LiveOpsThemeSettings", """{"SettingName": "Dark", "Colors": [{"Key": "liveops_title_text", "Color": "#AABBCC"}]}"""u8.ToArray(), "Night")
            .ToArray();
        // Only English names a font file. German has the same text without a font, so that a
        // change of language changes nothing but the font.
        _stage.Server.Packs["packs/74"] = new AssetPackageWriter()
            .Add("LiveOpsLocalizationSettings", """
                {"languages": [{"LangCode": "en", "Fonts": [{"FontStyle": 0, "File": "title.ttf"}], "Table": {"Items": [{"Key": "liveops_title", "Value": "Ball"}]}},
                               {"LangCode": "de", "Table": {"Items": [{"Key": "liveops_title", "Value": "Ball"}]}}]}
                """u8.ToArray())
            .AddFile("title.ttf", static () => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-SemiBold.ttf")))
            .ToArray();
        _stage.Start();
        new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());
        _stage.Events.CompleteTutorial(LiveOpsEventType.postcard);
        // Level ids count from 0 and letters from 1, so half of "/ev7/l1" belongs to "Letter 2",
        // the one whose ring is examined below.
        _stage.Report("/ev7/l1", 0.5f);
        _stage.Events.OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
        _stage.Game.StepSeconds(2);

        var title = _stage.Game.Find("Frame/Title").GetBelow<Text>()!;
        Assert.Equal((new SKColor(0x11, 0x22, 0x33), "Event DisplayBold"), (title.Color, title.Family));
        // The package sets the colour of the title's text but none for the plate behind it, so the
        // plate must keep the tone of the theme.
        Assert.Equal(Tones.Surface, _stage.Game.Find("Frame/Title").Get<Plate>()!.Color);
        var letter = _stage.Game.Find("Letter 2");
        Assert.Equal(new SKColor(4, 5, 6), letter.Find("Seal/Disc")!.Get<Plate>()!.Color);
        Assert.Equal(new SKColor(7, 8, 9), letter.Find("Seal/Ring/Back")!.Get<Image>()!.Color);

        // The label found before the switch is read again without reopening the screen, so a label
        // already shown has to follow the theme.
        ThemeManager.ThemeStatic = 1;
        Assert.Equal(new SKColor(0xAA, 0xBB, 0xCC), title.Color);
        LocalizationController.Instance!.SetLanguage("de"); // set by the stage
        Assert.NotEqual("Event DisplayBold", title.Family);
    }

    [Fact]
    public void An_event_does_not_keep_the_colours_of_the_last_one()
    {
        // The second event is made from a copy, so that the stage's own event stays unchanged as
        // the first in the list. The copy needs its own package address as well as its own id, or
        // both events would share one set of colours.
        var next = _stage.Server.Event.DeepClone();
        (next["id"], next["conditions"]) = (8, JsonNode.Parse("""{"levels_need":"6"}"""));
        (next["resource_pack"]!["id"], next["resource_pack"]!["url"]) = (83, "packs/83"); // every event has a resource pack
        _stage.Server.Events = [_stage.Server.Event.DeepClone(), next];
        _stage.Server.Packs["packs/73"] = PackOf("#AA0000", "#550000");
        _stage.Server.Packs["packs/83"] = PackOf("#00BB00", "#004400");
        _stage.Start();
        new ThemeManager().Init(_stage.Data, ThemeFiles.Load());
        // Both themes are read while the first event runs, so that its light and dark colours have
        // both been in use before the event changes. The light theme is left on for the last
        // check, where a kept colour would show as #AA0000 instead of #00BB00.
        ThemeManager.ThemeStatic = 1;
        Assert.Equal(new SKColor(0x55, 0, 0), Meadow);
        ThemeManager.ThemeStatic = 0;
        Assert.Equal(new SKColor(0xAA, 0, 0), Meadow);
        _stage.Events.SetEventFinished(7);
        _stage.WinOther();
        _stage.Game.Step(20);
        Assert.Equal((8, new SKColor(0, 0xBB, 0)), (_stage.Event.Id, Meadow));

        // Builds a package with one colour in two themes. The bundle data links a theme name to a
        // path, and the settings are stored under that same path, so "day" and "night" must agree
        // in both places.
        static byte[] PackOf(string light, string dark) => new AssetPackageWriter()
            .Add(nameof(LiveOpsBundleData), """{"ThemeSettings":[{"ThemeName":"light","ThemePath":"day"},{"ThemeName":"dark","ThemePath":"night"}]}"""u8.ToArray())
            .Add(nameof(LiveOpsThemeSettings), Colours("Light", light), "day").Add(nameof(LiveOpsThemeSettings), Colours("Dark", dark), "night").ToArray();

        // With two dollar signs only double braces insert a value, so the single braces of the
        // JSON stay as they are.
        static byte[] Colours(string theme, string colour) =>
            Encoding.UTF8.GetBytes($$"""{"SettingName":"{{theme}}","Colors":[{"Key":"meadow","Color":"{{colour}}"}]}""");
    }

    [Fact]
    public void In_the_older_package_format_each_award_has_its_own_picture_and_frame()
    {
        // Awards are plain file names here, so their quality follows from their place in the list:
        // "20.png" is second and gets quality 2. Frames carry their own number and are listed as
        // 2, 3, 1, so matching them by place would give the first award the frame 21 instead of
        // 11.
        var pack = new AssetPackageWriter().Add(nameof(LiveOpsBundleData), """
            {"CustomAwards":["10.png","20.png","30.png"],
             "FrameAssets":[{"FrameStyle":2,"FrameSprite":"21.png"},{"FrameStyle":3,"FrameSprite":"31.png"},{"FrameStyle":1,"FrameSprite":"11.png"}]}
            """u8.ToArray());
        // The loop variable is new in each round, so each function paints its own shade even if it
        // is called after the loop.
        foreach (byte shade in (byte[])[10, 20, 30, 11, 21, 31]) pack.AddFile($"{shade}.png", () => Paint(shade));
        _stage.Server.Packs["packs/73"] = pack.ToArray();
        _stage.Start();
        var awards = _stage.Event.BundleData?.GetCustomAwards() ?? [];
        Assert.Equal([(1, 10, 11), (2, 20, 21), (3, 30, 31)],
            awards.OrderBy(static award => award.Quality).Select(static award => (award.Quality, ShadeOf(award.Sprite), ShadeOf(award.Frame))));
    }

    [Fact]
    public void An_award_without_a_picture_in_the_package_does_not_get_the_picture_of_another()
    {
        // "lost.png" is listed but has no file. Dropping it from the list would move "30.png" to
        // the second place, so the third award must still have a picture while the second has
        // none.
        _stage.Server.Packs["packs/73"] = new AssetPackageWriter().Add(nameof(LiveOpsBundleData), """
            {"CustomAwards":["10.png","lost.png","30.png"],"FrameAssets":[{"FrameStyle":1},{"FrameStyle":2},{"FrameStyle":3}]}
            """u8.ToArray()).AddFile("10.png", static () => Paint(10)).AddFile("30.png", static () => Paint(30)).ToArray();
        _stage.Start();
        Assert.Equal([true, false, true], ((int[])[1, 2, 3]).Select(grade => _stage.Event.BundleData?.FindAward(grade)?.Sprite != null));
    }

    /// <summary>All labels of the game look for their text in the event's texts first.</summary>
    [Fact]
    public void A_text_missing_in_the_event_comes_from_the_game()
    {
        // The nulls stand at each depth of the JSON: a language, its code and table, a font, an
        // item, a key and a value. Reading must get past them to the valid title at the end, and
        // the null value of "common_ok" must count as missing.
        _stage.Server.Packs["packs/74"] = new AssetPackageWriter().Add(nameof(LiveOpsLocalizationSettings), """
            {"languages": [null, {"LangCode": null, "Table": null}, {"LangCode": "en", "Fonts": [null], "Table": {"Items":
                [null, {"Key": null, "Value": "Ball"}, {"Key": "common_ok", "Value": null}, {"Key": "liveops_title", "Value": "Ball"}]}}]}
            """u8.ToArray()).ToArray();
        _stage.Start();
        Assert.Equal(("Ball", "OK"), (LiveOpsLocalization.GetTranslation(LiveOpsLKeys.liveops_title), LiveOpsLocalization.GetTranslation("common_ok")));
    }

    [Fact]
    public void Each_side_of_the_event_map_has_its_own_pictures()
    {
        _stage.Server.Packs["packs/73"] = new AssetPackageWriter()
            .Add(nameof(LiveOpsBundleData), """
                {"Map": {"BackgroundObjectsLeft": ["10.png"], "BackgroundObjectsRight": ["20.png"]}}
                """u8.ToArray())
            .AddFile("10.png", static () => Paint(10)).AddFile("20.png", static () => Paint(20)).ToArray();
        _stage.Start();
        _stage.Events.CompleteTutorial(LiveOpsEventType.map);
        _stage.Events.OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
        _stage.Game.StepSeconds(1);
        // A picture may appear several times on one side, hence Distinct. Tuples are sorted by
        // their first item and false comes before true, so the left side is first. A picture used
        // on both sides would add a third pair and fail.
        var seen = _stage.Game.App.Root.AllBelow<Image>().Where(static image => image.Node.Name == "Scenery")
            .Select(static image => (IsRight: image.Node.Offset.X > 0, Shade: ShadeOf(image.Picture))).Distinct().Order();
        Assert.Equal([(false, 10), (true, 20)], seen);
    }

    /// <summary>
    /// PNG keeps colours exactly, so the shade painted here is the number that ShadeOf reads back.
    /// </summary>
    private static byte[] Paint(byte shade)
    {
        using var picture = new SKBitmap(1, 1);
        picture.Erase(new SKColor(shade, shade, shade));
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>
    /// Red is enough, because Paint gives the three channels the same value.
    /// </summary>
    private static int ShadeOf(Picture? picture)
    {
        using var pixels = SKBitmap.FromImage((picture as Texture)?.Image);
        return pixels.GetPixel(0, 0).Red;
    }

    /// <summary>
    /// Looked up again at each use, so it follows the theme and the event. If the key is missing,
    /// the transparent Empty can't equal one of the opaque colours expected above.
    /// </summary>
    private static SKColor Meadow => ThemeManager.GetColorStatic("meadow", out var color) ? color : SKColor.Empty;
}
