/*
 * Draws one fixed sheet of 1280 by 980 with the elements in their different states, and scales it
 * as a whole to fit the page. Build creates the sheet and calls one method for each region; these
 * use absolute sheet coordinates, so moving or enlarging one region can make it overlap another.
 * States that normally need a mouse, a timer or a game are set directly, for buttons by Hold. The
 * regions share nothing but the sheet they add to.
 */
namespace Twinsight.Gallery;

/// <summary>All elements in all their states, arranged like the designers' reference sheet, to compare the two.</summary>
/// <remarks><c>--shot components --size 1280x980</c> draws the page in the size of the reference sheet.</remarks>
internal static class ComponentsPage
{
    private static readonly Vector2 Sheet = new(1280, 980);

    [GalleryPage("components", IsScreen = false)]
    public static void Build(Node page)
    {
        page.Add(new ScreenBackground { HasLandscape = false });
        var sheet = new Node("Sheet", page) { Size = Sheet };
        // Takes the smaller of the two ratios for both axes, so the sheet fits without distortion.
        // A page of 640 by 980 gives 0.5 and 1, and the sheet is drawn at half size.
        sheet.Scale = new Vector2(Math.Min(page.Width / Sheet.X, page.Height / Sheet.Y));
        PutColours(sheet);
        PutButtons(sheet);
        PutGameParts(sheet);
        PutCells(sheet);
        PutRightColumn(sheet);
    }

    private static void PutColours(Node sheet)
    {
        Heading(sheet, "Colour", 40, 32);
        (string Name, Tone Tone)[] colours =
        [
            ("bg.top", Tone.GroundTop), ("bg.bottom", Tone.GroundBottom), ("surface", Tone.Surface), ("inset", Tone.Inset), ("track", Tone.Track),
            ("ink", Tone.Ink), ("ink.2", Tone.Ink2), ("ink.3", Tone.Ink3), ("coral", Tone.Coral), ("teal", Tone.Teal), ("honey", Tone.Honey),
            ("violet", Tone.Violet), ("rose", Tone.Rose),
        ];
        for (int i = 0; i < colours.Length; i++)
        {
            var (name, tone) = colours[i];
            // Swatches are 78 wide and start 87 apart, so the thirteenth begins at 40 + 12 * 87 =
            // 1084 and ends at 1162, inside the sheet.
            Cards.Put(sheet, tone, 14).At(40 + i * 87, 68, 78, 44).Edge = new Line(2, SKColors.Black.WithAlpha(18));
            Labels.Put(sheet, TypeStyle.Caption.WithSize(11), Words.Plain(name)).At(40 + i * 87, 117);
        }
    }

    private static void PutButtons(Node sheet)
    {
        Heading(sheet, "Buttons: normal, hover, pressed, disabled", 40, 160);
        for (int i = 0; i < 4; i++)
        {
            // Columns start 202 apart and the buttons are 184 wide. The fourth column therefore
            // ends at 830, before the right column at 880.
            float left = 40 + i * 202;
            // The order of the states must match the order named in the heading, since the columns
            // have no captions of their own.
            ControlState state = new[] { ControlState.Normal, ControlState.Hovered, ControlState.Pressed, ControlState.Disabled }[i];
            Hold(Buttons.Primary(sheet, "common_play", "play").At(left, 196, 184), state);
            Hold(Buttons.Secondary(sheet, "win_main", "home").At(left, 270, 184), state);
            Hold(Buttons.Coin(sheet, "common_buy", DemoCoins.Price).At(left, 344, 184), state);
            Hold(Buttons.Reward(sheet, "lives_more").At(left, 418, 184), state);
        }
    }

    private static void PutGameParts(Node sheet)
    {
        Heading(sheet, "Stars and lives", 40, 500);
        var stars = StatusBarHelper.CreateStars(5, new Node("Stars", sheet).AsRow(4).At(40, 536, 216, 40));
        // Turns on the first three of the five stars, so both states are visible in one row.
        for (int i = 0; i < 3; i++) stars[i].CurrentState = StarObject.StarStates.On;
        LivesPanel.Put(sheet).At(282, 540).CreateLives(3, 4);

        Heading(sheet, "Timer: normal, low", 500, 500);
        GameWindowTimer.Put(sheet).At(500, 538).SetTime(108);
        var low = GameWindowTimer.Put(sheet).At(639, 538);
        low.SetTime(9);
        // The time alone isn't relied on for the low look: the animation is started here as well.
        low.TimerAnimation(true, 0.5f);

        Heading(sheet, "Combo bar", 40, 606);
        var card = Cards.Card(sheet, Plate.Pill).At(40, 642, 400, 64);
        ComboGameProgressbar.Put(card.Node, 210).At(16, 7).Show(15, 4, 0.64f, TokenType.Silver);

        Heading(sheet, "Tokens: none, bronze, silver, gold", 500, 606);
        string[] tokens = ["token-none", "token-bronze", "token-silver", "token-gold"];
        for (int i = 0; i < tokens.Length; i++) Pictures.Icon(sheet, tokens[i], 60).At(500 + i * 72, 644);
    }

    private static void PutCells(Node sheet)
    {
        Heading(sheet, "Level cells", 40, 738);
        string[] names = ["completed", "next, begun", "locked", "art menu, keys missing", "no picture yet"];
        var cells = new LevelCell[names.Length];
        for (int i = 0; i < names.Length; i++)
        {
            // The first two cells stand for levels that are completed or begun and take coloured
            // previews; the other three take locked ones. The names, these previews and the calls
            // after the loop depend on the same order.
            cells[i] = LevelCell.Put(sheet, i < 2 ? DemoLevels.ColoredPreviews[i] : DemoLevels.GetLockedPreview(i)).At(45 + i * 174, 774, 150, 150);
            cells[i].Number = i + 1;
            Note(sheet, names[i], 45 + i * 174, 932, 150);
        }
        // Each cell gets exactly one state, and only after the loop has given it a picture and a
        // number.
        cells[0].ShowCompleted("token-gold");
        cells[1].ShowCurrent(62);
        cells[2].ShowLocked();
        cells[3].ShowKeys(3, 5);
        cells[4].ShowMissing();

        var banner = MenuBanner.Put(sheet, MenuBanner.Daily, "daily_title", Words.Format("month_05_day", 15), "calendar", "dc_banner_continue")
            .At(915, 774, 300, 150);
        // The ring is put in first and the star after it, at the same place in the banner's art.
        RoundedProgressBar.Put(banner.Art, 87, Tone.Glass, hasValue: false).SetProgress(0.33f);
        Pictures.Icon(banner.Art, "star-on", 48);
        Note(sheet, "banner", 915, 932, 300);
    }

    private static void PutRightColumn(Node sheet)
    {
        Heading(sheet, "Round button, badge", 880, 160);
        Buttons.Round(sheet, "back").At(880, 196);
        // The badge is put into the button's own node and not into the sheet, so its position
        // follows the button.
        Badge.Put(Buttons.Round(sheet, "gear").At(948, 196).Node).Count = 3;
        Hold(Buttons.Round(sheet, "pause").At(1016, 196), ControlState.Hovered);
        Hold(Buttons.Round(sheet, "info").At(1084, 196), ControlState.Pressed);

        Heading(sheet, "Toggle, counter", 880, 272);
        Toggle.Put(sheet, true).At(880, 312);
        Toggle.Put(sheet, false).At(954, 312);
        Counter.Put(sheet, "coin", DemoCoins.Owned).At(1028, 308);
        Counter.Put(sheet, "key-gold", 7).At(1137, 308);

        Heading(sheet, "Progress bar", 880, 372);
        ProgressBar.Put(sheet, 0.62f).At(880, 408, 360, 12);
        ProgressBar.Put(sheet, 0.389f, ButtonColors.Honey).At(880, 432, 360, 12);

        Heading(sheet, "Toast", 880, 474);
        var place = new Node("Place", sheet).At(880, 510, 355, 90);
        // Toast parts need their settings before they can be shown, so OnInit comes first.
        // PlayShow then skips the animation, which lets a picture taken at once contain the whole
        // toast.
        var toast = Toast.Put(place, 0);
        toast.OnInit(new ToastControllerSettings(CommonTexts.SlowToastTitle, CommonTexts.SlowToastText, null, overrideColors: false));
        toast.PlayShow(null, needAnimation: false);

        Heading(sheet, "Hint: owned, coins, video", 880, 622);
        // The number means different things by state: 3 owned hints for Count, but a price for
        // Coins.
        HintButtonView.Put(sheet, 72).At(884, 666).SetState(HintButtonState.Count, 3);
        HintButtonView.Put(sheet, 72).At(986, 666).SetState(HintButtonState.Coins, DemoCoins.Price);
        HintButtonView.Put(sheet, 72).At(1110, 666).SetState(HintButtonState.Ads, 0);
    }

    /// <summary>Shows a button in the given state, until the mouse or the keyboard changes it.</summary>
    private static void Hold(SimpleButton button, ControlState state)
    {
        // Disabling goes through the button itself, so it also stops reacting to presses. The
        // other states only change how the body is drawn, and a button without a ButtonBody stays
        // as it is.
        if (state == ControlState.Disabled) button.Interactable = false;
        else button.Node.GetBelow<ButtonBody>()?.Show(state);
    }
}
