namespace Twinsight.Gallery;

/// <summary>What leads around in the game: segments, tabs, banners, and a toast that comes and goes.</summary>
internal static class BarsPage
{
    [GalleryPage("bars")]
    public static void Build(Node page)
    {
        page.Add(new Ground { IsOverTabs = true });
        var tabs = TabBar.Put(page,
            (TabBarButtonType.Main, "home", Words.Plain("Main")),
            (TabBarButtonType.DailyChallenge, "calendar", Words.Plain("Daily challenge")),
            (TabBarButtonType.Statistic, "trophy", Words.Plain("Awards")));
        tabs.SetButtons(Measures.IsPhone ? [TabBarButtonType.Main, TabBarButtonType.DailyChallenge] : [TabBarButtonType.Main, TabBarButtonType.DailyChallenge, TabBarButtonType.Statistic], TabBarButtonType.Main);
        tabs.Subscribe(null, null);

        var body = Measures.IsPhone ? page : Body(page);
        float width = Measures.IsPhone ? page.Width - 32 : 440, left = Measures.Of(40, phone: 16);
        PutSegments(body, left, 24, width, ["Slot machine", "Leaderboard"], 1, "!");
        PutSegments(body, left, 84, width, ["Day", "Week", "Month", "Year"], 0, null);

        Chip.Put(body, Words.Plain("9 h 24 min"), "clock").At(left, 148);
        Chip.Put(body, Words.Plain("18/20"), tone: Tone.Surface).At(left + 140, 148);
        Bubble.Put(body, Words.Plain("38")).At(left + 230, 142);

        (string Title, string Chip, string Icon, string Button, string Art, (SkiaSharp.SKColor, SkiaSharp.SKColor) Colors)[] banners =
        [
            ("Lantern Island", "2d 05h", "clock", "Play", "lantern-color", MenuBanner.Event),
            ("Gem Tournament", "12 chips", "slots", "Spin", "reel-gems", MenuBanner.Tournament),
            ("Daily challenge", "15 May", "calendar", "Continue", "star-on", MenuBanner.Daily),
        ];
        for (int i = 0; i < banners.Length; i++)
        {
            var (title, chip, icon, button, art, colors) = banners[i];
            var banner = MenuBanner.Put(body, colors, Words.Plain(title), Words.Plain(chip), icon, Words.Plain(button));
            if (Measures.IsPhone) banner.At(16, 200 + i * 124, width, 112);
            else banner.At(40 + i * 318, 200, 300, i == 2 ? 122 : 146);
            if (art != "star-on") Pictures.Icon(banner.Art, art, banner.Art.Width);
            else
            {
                RoundedProgressBar.Put(banner.Art, banner.Art.Width * 0.9f, Tone.Glass, Tone.Honey, hasValue: false).SetProgress(0.33f);
                Pictures.Icon(banner.Art, art, banner.Art.Width * 0.5f);
            }
        }
        if (Measures.IsPhone) return;

        RoundedProgressBar.Put(body, 96).At(40, 380).SetProgress(0.62f);
        Bubble.Put(body, Words.Plain("Finish the levels before this one first"), 190).At(180, 392).Arrow = 0.2f;
        Counter.Put(body, "key-gold", 12, 64).At(420, 396);
        var print = Print.Put(body, DemoPictures.Landscape()).At(620, 376, 260, 200);
        print.Zoom = "150%";

        var toast = Toast.Put(page);
        toast.OnInit(new ToastControllerSettings("You’re offline", "Connect to the internet to see your cups.", () => toast.PlayHide(null, true), overrideColors: true));
        toast.OnSubscribe();
        toast.StartAfter(0.4f);
    }

    private static void StartAfter(this ToastController toast, float seconds) => Tween.Call(seconds, () => toast.PlayShow(null, true), toast.Node.Parent);

    private static void PutSegments(Node body, float left, float top, float width, string[] titles, int news, string? badge)
    {
        var control = Segments.Put(body).At(left, top, width);
        control.Init(new SegmentedControlsSetupV2(titles, i => control.SelectControl(i, animated: true), 0, subscribed: true));
        control.SetControlBadge(news, badge);
    }
}
