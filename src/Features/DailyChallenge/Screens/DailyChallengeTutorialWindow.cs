namespace Twinsight.DailyChallenge;

/// <summary>The tutorial of the calendar, shown when it opens for the first time: three levels a day, a star for each day, a cup for each month.</summary>
public sealed class DailyChallengeTutorialWindow(SlidedPopUpParts parts) : SlidedPopUpVc<PagesSettings>(parts)
{
    public static readonly PagesSettings Settings = new(new SlidedPages
    {
        Pages = [Page(1, "dc_tutorial_levels", PutLevels), Page(2, "dc_tutorial_star", PutWeek), Page(3, "dc_tutorial_cup", PutCup)],
    });

    public override string ScreenId => "dc_tutorial";

    public static DailyChallengeTutorialWindow Build(Node window)
    {
        var parts = SlidedPopUpParts.Put(window, PicturePage.Size, "common_next", "tutorial_start", "daily_title",
            (DailyThemeColorKey.pagination_enable, DailyThemeColorKey.pagination_disable));
        parts.Popup.In(DailyThemeColorKey.back_tutorial, DailyThemeColorKey.text_tutorial_title, DailyThemeColorKey.text_tutorial_description);
        parts.ActiveButton.InDailyColors();
        return new DailyChallengeTutorialWindow(parts);
    }

    protected override void SendOnBoardingStep(int stepNumber, int fromPage) { }

    protected override void GoBack()
    {
        if (IsFirst) ClosePopUp();
        else base.GoBack();
    }

    private static SlidedPages.TutorialPage Page(int id, Words words, Action<Node> put) => new(id, new Template($"Page {id}", page =>
    {
        var frame = PicturePage.Put(page, Labels.Body(page, words).In(DailyThemeColorKey.text_tutorial_description));
        Cards.Put(frame, DailyThemeColorKey.back_tutorial_cup, 22).Node.Stretch();
        var picture = PicturePage.PutStage(frame);
        // The sample days must not react to the mouse or take the keyboard focus.
        picture.Add(new Group { Interactable = false });
        put(picture);
    }));

    /// <summary>Adds three stars that show the progress after each level of a day.</summary>
    private static void PutLevels(Node picture)
    {
        const float size = 104;
        for (int i = 0; i < 3; i++)
        {
            var star = FillingStar.Put(picture, size * (1 + 0.15f * i));
            star.Node.Offset = new Vector2((i - 1) * size * 1.28f, 0);
            Fill(star, (i + 1) / 3f, 0.4 + i * 0.5);
        }
    }

    /// <summary>Adds two weeks of sample days.</summary>
    private static void PutWeek(Node picture)
    {
        const float day = 48, step = 58;
        for (int i = 0; i < 14; i++)
        {
            var cell = DailyChallengeCalendarDayBehaviour.Put(picture, static _ => { });
            (cell.Node.Size, cell.Node.Offset) = (new Vector2(day), new Vector2((i % 7 - 3) * step, (0.5f - i / 7) * step));
            var date = new DateTime(2024, 1, i + 8);
            cell.SetData(new DailyChallengeCalendarDayData(date, i < 10 && i != 4 ? 1 : 0, DailyChallengeDayState.Day), isSelected: i == 10);
        }
    }

    private static void PutCup(Node picture)
    {
        Rays.Put(picture, 320, DailyThemeColorKey.cup_tutorial_back);
        var cup = FillingCup.Put(picture);
        cup.Node.Size = new Vector2(220);
        cup.Picture = Icons.Get("cup-05");
        cup.Show(1);
        _ = LoadCupDrawing(cup);
    }

    // Drawing the cup for the first time takes longer than a frame; the caller shows an icon until then.
    private static async Task LoadCupDrawing(FillingCup cup)
    {
        if (await App.Current.Resources.LoadAsync<SvgPicture>("drawings/cups/cup-05") is { } drawn && !cup.IsDestroyed) cup.Picture = drawn;
    }

    private static void Fill(FillingStar star, float part, double delay) =>
        Tween.Value(0, part, 0.8, fill => star.Fill = fill, star).Ease(Easing.OutCubic).After(delay);
}
