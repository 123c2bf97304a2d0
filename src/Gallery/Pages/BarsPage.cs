/*
 * Lays out segments, chips, bubbles, banners and a tab bar at fixed positions, and on larger
 * screens also page dots, a counter, a print and a toast. Build places everything from top to
 * bottom; on a phone it uses the full page width, stacks the banners and returns before the parts
 * that need more room. The toast is set up last and appears after a short delay through
 * StartAfter.
 */
namespace Twinsight.Gallery;

/// <summary>The game's navigation elements: segments, tabs and banners, and a toast.</summary>
internal static class BarsPage
{
    [GalleryPage("bars", IsScreen = false)]
    public static void Build(Node page)
    {
        page.Add(new ScreenBackground { CoveredHeight = TabBar.Height });
        var tabs = TabBar.Put(page,
            (TabBarButtonType.Main, "home", "main_title"),
            (TabBarButtonType.DailyChallenge, "calendar", "daily_title"),
            (TabBarButtonType.Statistic, "trophy", "awards_title"));
        tabs.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge, TabBarButtonType.Statistic], TabBarButtonType.Main);
        tabs.Subscribe(null, null);

        var body = Measures.IsPhone ? page : Body(page);
        // On a phone the width leaves 16 at each side, which matches the left position of 16.
        // Elsewhere the column is 440 wide and starts at 40.
        float width = Measures.IsPhone ? page.Width - 32 : 440, left = Measures.Of(40, phone: 16);
        PutSegments(body, left, 24, width, ["um_slots_title_machine", "um_slots_title_leaderboard"], 1, Words.Plain("!"));
        PutSegments(body, left, 84, width, ["period_day", "period_week", "period_month", "period_year"], 0, null);

        Chip.Put(body, Words.Format("time_left", 9, 24), "clock").At(left, 148);
        Chip.Put(body, Words.Plain("18/20"), tone: Tone.Surface).At(left + 140, 148);
        Bubble.Put(body, Words.Plain("38")).At(left + 230, 142);

        (Words Title, Words Chip, string Icon, Words Button, string Art, BannerColors Colors)[] banners =
        [
            ("event_lantern_title", Words.Format("time_left", 19, 5), "clock", "common_play", "lantern-color", MenuBanner.Event),
            ("um_slots_title", Words.Format("slots_chips", 12), "slots", "slots_spin", "reel-gems", Slots.SlotsBannerView.Colors),
            ("daily_title", Words.Format("month_05_day", 15), "calendar", "dc_banner_continue", "star-on", MenuBanner.Daily),
        ];
        for (int i = 0; i < banners.Length; i++)
        {
            var (title, chip, icon, button, art, colors) = banners[i];
            var banner = MenuBanner.Put(body, colors, title, chip, icon, button);
            // Phone banners are 112 high and start 124 apart, at 200, 324 and 448, which leaves
            // gaps of 12. Otherwise they stand side by side at 32, 354 and 676, and the third is
            // wider and lower than the others.
            if (Measures.IsPhone) banner.At(16, 200 + i * 124, width, 112);
            else banner.At(32 + i * 322, 200, i == 2 ? 317 : 296, i == 2 ? 122 : 146);
            // The icon name decides the art: the star gets a progress ring of 0.9 of the art's
            // width around it and is drawn at half the width, while other icons fill the whole
            // width.
            if (art != "star-on") Pictures.Icon(banner.Art, art, banner.Art.Width);
            else
            {
                RoundedProgressBar.Put(banner.Art, banner.Art.Width * 0.9f, Tone.Glass, Tone.Honey, hasValue: false).SetProgress(0.33f);
                Pictures.Icon(banner.Art, art, banner.Art.Width * 0.5f);
            }
        }
        // The elements below have fixed positions reaching 1020 to the right, so a phone has no
        // room for them.
        if (Measures.IsPhone) return;

        var dots = PaginatorPanel.Put(body, 10, currentWidth: 26, gap: 8, static (dot, isCurrent) => dot.In(isCurrent ? Tone.Coral : Tone.Track));
        dots.Node.At(left + 310, 156, 130, 10);
        dots.Show(12, 5);
        RoundedProgressBar.Put(body, 96).At(40, 380).SetProgress(0.62f);
        Bubble.Put(body, "level_locked", 190).At(180, 392).Arrow = 0.2f;
        Counter.Put(body, "key-gold", 12, 64).At(420, 396);
        var print = Print.Put(body, DemoPictures.Level()).At(620, 376, 260, 200);
        print.Zoom = 150;

        var toast = Toast.Put(new Node("Place", body).At(620, 8, 400, 140));
        // The settings must be given before the toast is subscribed and shown. The callback can
        // refer to the toast because it runs only later, when the variable is already set.
        toast.OnInit(new ToastControllerSettings(CommonTexts.OfflineToastTitle, CommonTexts.OfflineToastText, () => toast.PlayHide(null, true),
            overrideColors: true));
        toast.OnSubscribe();
        toast.StartAfter(0.4f);
    }

    /// <summary>
    /// PlayShow waits for the delay, so the caller returns while the toast hasn't been shown yet.
    /// </summary>
    private static void StartAfter(this ToastController toast, float seconds) => Tween.Call(seconds, () => toast.PlayShow(null, true), toast.Node.Parent);

    private static void PutSegments(Node body, float left, float top, float width, Words[] titles, int news, Words? badge)
    {
        Segments.Put(body, titles).At(left, top, width).SetControlBadge(news, badge);
    }
}
