namespace Twinsight.LiveOps.Tests;

/// <summary>What an event's packs bring to its screens: colours for one theme or for all, colours of difficulties, fonts.</summary>
public sealed class LookTests : IDisposable
{
    private readonly EventsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void An_event_dresses_its_screen_and_leaves_the_rest_to_the_house()
    {
        _stage.Server.Event["seasonal_type"] = 1;
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: [5, 10]);
        _stage.Server.Packs["packs/73"] = new AssetPackageWriter()
            .Add("LiveOpsBundleData", """
                {"EventTopColor": "#6852C8", "EventBottomColor": "#EFA5C4", "ThemeSettings": [{"ThemeName": "dark", "ThemePath": "Night"}],
                 "CustomColors": [{"Key": "liveops_title_text", "Color": "#112233"}, {"Key": "liveops_button_bg", "Color": "#445566"}],
                 "Postcards": {"Levels": {"Difficulties":
                    [{"Difficulty": 1, "BackgroundColor": "#010203", "MainColor": "#040506", "ProgressBackgroundColor": "#070809"}]}}}
                """u8.ToArray())
            .Add("LiveOpsThemeSettings", """{"SettingName": "Dark", "Colors": [{"Key": "liveops_title_text", "Color": "#AABBCC"}]}"""u8.ToArray(), "Night")
            .ToArray();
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
        _stage.Report("/ev7/l1", 0.5f);
        _stage.Events.OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
        _stage.Game.StepSeconds(2);

        var title = _stage.Game.Find("Frame/Title").GetBelow<Text>()!;
        Assert.Equal((new SKColor(0x11, 0x22, 0x33), "Event DisplayBold"), (title.Color, title.Family));
        Assert.Equal(Tones.Surface, _stage.Game.Find("Frame/Title").Get<Plate>()!.Color);
        var letter = _stage.Game.Find("Letter 2");
        Assert.Equal(new SKColor(4, 5, 6), letter.Find("Seal/Disc")!.Get<Plate>()!.Color);
        Assert.Equal(new SKColor(7, 8, 9), letter.Find("Seal/Ring/Back")!.Get<Image>()!.Color);

        ThemeManager.ThemeStatic = 1;
        Assert.Equal(new SKColor(0xAA, 0xBB, 0xCC), title.Color);
        LocalizationController.Instance!.SetLanguage("de"); // the stage made it
        Assert.NotEqual("Event DisplayBold", title.Family);
    }
}
