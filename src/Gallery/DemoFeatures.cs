namespace Twinsight.Gallery;

/// <summary>Features that only have a banner, for looking at the menus with all that can be in them.</summary>
internal static class DemoFeatures
{
    public static readonly MenuFeatures All = new()
    {
        Events = new Feature("event_lantern_title", Words.With("time_left", 19, 5), "clock", "common_play", "lantern-color", MenuBanner.Event),
        Tournament = new Feature("um_slots_title", Words.With("slots_chips", 12), "slots", "slots_spin", "reel-gems", MenuBanner.Tournament),
        Daily = new Daily(),
        Goals = new Goals(),
        Awards = new Feature("", "", "", "", "", default),
    };

    private sealed class Daily : IMenuDailyChallenge, IMenuBanner
    {
        public IMenuBanner PutBanner(Node place)
        {
            DailyChallengeBanner.Put(place).Show(new DateTime(2024, 5, 15), 1 / 3f);
            return this;
        }

        public void OpenCalendar() { }

        public void StartToday() { }

        public void Show() { }

        public void Hide() { }

        public void Subscribe() { }

        public void Unsubscribe() { }
    }

    private sealed class Goals : IMenuGoals, IMenuBanner
    {
        private static readonly (Words Words, string State)[] Rows = [(Words.Plain("Win 3 levels"), ""), (Words.Plain("Win 1 daily level"), "0/1"), (Words.Plain("Use 2 hints"), "1/2"), ("um_tg_secret_level", "lock")];

        public IMenuBanner PutBanner(Node place)
        {
            // Among the library's banners there is no room to grow.
            if (place.Height > 0) return PutLow(Cards.Card(place).Node.Stretch());
            var card = Cards.Card(place).AsColumn(gap: 8, edge: 16).Node;
            var head = new Node("Head", card).AsRow(8);
            PutStart(head, TypeStyle.H3, "um_tg_banner_title");
            Chip.Put(head, Words.With("time_left", 9, 24), "clock");
            foreach (var (words, state) in Rows)
            {
                var row = Cards.Put(card, state.Length == 0 ? Tone.TealSoft : Tone.Inset, 16).AsRow(10, 14).Node;
                row.Add(new LayoutItem { MinHeight = Measures.Of(50, phone: 32), PreferredHeight = Measures.Of(50, phone: 32) });
                PutStart(row, TypeStyle.Small.In(Tone.Ink), words);
                if (state.Length == 0) Disc.Flat(row, 26, Tone.TealLight, "check", 18, Tone.White);
                else if (state == "lock") Disc.Flat(row, 26, Tone.Violet, "lock", 16, Tone.White);
                else Labels.Line(row, TypeStyle.H3.In(Tone.Ink2), Words.Plain(state));
            }
            return this;
        }

        private Goals PutLow(Node card)
        {
            card.Add(new Column { Spacing = 6, Padding = new Padding(16, 10), ExpandWidth = true });
            var head = new Node("Head", card).AsRow(8);
            PutStart(head, TypeStyle.H3, Words.With("month_05_day", 15));
            Chip.Put(head, Words.With("time_left", 9, 24), "clock");
            foreach (var (words, state) in Rows)
            {
                var row = new Node("Goal", card).AsRow(10);
                row.Add(new LayoutItem { MinHeight = 20, PreferredHeight = 20, Priority = 2 });
                PutStart(row, TypeStyle.Small.In(Tone.Ink), words);
                if (state.Length == 0) Pictures.Icon(row, "check", 18, Tone.TealText);
                else if (state == "lock") Pictures.Icon(row, "lock", 16, Tone.Ink2);
                else Labels.Line(row, TypeStyle.Small, Words.Plain(state));
            }
            return this;
        }

        private static void PutStart(Node row, TypeStyle style, Words words)
        {
            var label = Labels.Lines(row, style, words);
            label.Align = new TextAlign(TextAcross.Left, TextDown.Capline);
            label.Node.Add(new LayoutItem { FlexibleWidth = 1 });
        }

        public void Show() { }

        public void Hide() { }

        public void Subscribe() { }

        public void Unsubscribe() { }
    }

    private sealed class Feature(Words title, Words chip, string icon, Words button, string art, (SKColor, SKColor) colors)
        : IMenuEvents, IMenuTournament, IMenuAwards, IMenuBanner
    {
        public event Action? RequestToShowPopup { add { } remove { } }

        public event Action? UnwatchedCountChanged { add { } remove { } }

        public IMenuBanner PutBanner(Node place)
        {
            var banner = MenuBanner.Put(place, colors, title, chip, icon, button);
            banner.Node.Stretch();
            Pictures.Icon(banner.Art, art, banner.Art.Width);
            return this;
        }

        public void Show() { }

        public void Hide() { }

        public void Subscribe() { }

        public void Unsubscribe() { }

        public void ShowPopup() { }

        public void ShowPendingPopUp() { }

        public int GetTotalUnwatched() => 3;

        public void Open(IWindowsManager windows) { }
    }
}
