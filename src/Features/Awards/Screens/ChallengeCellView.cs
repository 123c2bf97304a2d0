/*
 * Builds the cell of a monthly cup and fills it from an AwardChallenge. The base class calls Fill
 * before it requests the picture, so Fill sets only the texts, the progress and the tint. The
 * progress row and the completed row lie on the same line, and Fill activates one of them. The
 * image's material doubles as the mark of an unfinished cup, which PaintCup reads.
 */
namespace Twinsight.Awards;

/// <summary>Shows the cup of a month: grey with a progress bar until all days are completed, then in colour with a tick.</summary>
internal sealed class ChallengeCellView : AwardsCellAbstract, IClickListener
{
    // A cup in progress is a pale, warm grey.
    private static readonly Material Grey = new() { Grey = 1, Contrast = -1, Glow = 0.5f };
    private static readonly SKColor BottomTint = new(0xF2, 0xEE, 0xE9);

    private readonly Image _cup;
    private readonly Text _title, _progress;
    private readonly ProgressBar _bar;
    private readonly Node _inProgress, _done;

    /// <summary>
    /// Icon and _cup are the same image: the base class puts the loaded picture into Icon, and
    /// OnClick checks _cup for it.
    /// </summary>
    private ChallengeCellView(
        AwardsManager awards, Node content, SkeletonsCellController skeleton, Image cup, Text title, ProgressBar bar, Text progress, Node inProgress,
        Node done) : base(awards, content, skeleton) =>
        (Icon, _cup, _title, _bar, _progress, _inProgress, _done) = (cup, cup, title, bar, progress, inProgress, done);

    /// <summary>The width and height of a cup's picture.</summary>
    public static float CupSize => Measures.Of(128, phone: 84);

    /// <summary>The distance from the top of the cell to the shelf. The picture has an empty margin below the cup.</summary>
    public static float ShelfTop => MathF.Round(CupSize * 22 / 24);

    public static float Height => Measures.Of(202, phone: 150);

    public static ChallengeCellView Put(Node cell, AwardsManager awards)
    {
        // The lower edge of the shelf, from which the texts are measured. For a CupSize of 128,
        // ShelfTop is 128 * 22 / 24 = 117.3, rounded to 117.
        float below = ShelfTop + WoodenParts.Height;
        var skeleton = SkeletonsCellController.Put(cell, (CupSize * 0.1f, CupSize * 0.7f, CupSize * 0.76f, 20), (below + 20, CupSize * 0.75f, 16, 8),
            (below + 44, CupSize * 0.55f, 12, 6));
        var content = new Node("Content", cell).Stretch();
        var icon = new Node("Cup", content).Add(new Image { Fit = PictureFit.Inside, CatchesInput = false }).AtMiddle(0, CupSize, CupSize);
        icon.Node.Add(new LocalizedRectNode());
        var title = Labels.Line(content, TypeStyle.H3.WithSize(Measures.Of(18, phone: 15)), Words.Plain("")).AtMiddle(below + Measures.Of(16, phone: 12));
        float line = below + Measures.Of(42, phone: 33);
        // PaintCup is static and gets everything from the image, so it can be passed on here,
        // before the cell object exists.
        icon.Themed(PaintCup);
        var inProgress = new Node("Progress", content).AsRow(8);
        inProgress.GetOrAdd<Row>().AtMiddle(line);
        var bar = ProgressBar.Put(inProgress, 0, ButtonColors.Teal.In(AwardsThemeColorsKey.awards_dc_progress_bar), Measures.Of(10, phone: 8),
            AwardsThemeColorsKey.awards_dc_progress_background);
        float width = Measures.Of(74, phone: 34);
        // The minimum and the preferred width are equal, so the bar asks for the same width
        // however long the progress text is.
        bar.Node.GetOrAdd<LayoutItem>().MinWidth = bar.Node.GetOrAdd<LayoutItem>().PreferredWidth = width;
        var style = TypeStyle.Small.WithSize(Measures.Of(14, phone: 12));
        var progress = Labels.Line(inProgress, style, Words.Plain(""));
        var done = new Node("Done", content).AsRow(6);
        done.GetOrAdd<Row>().AtMiddle(line);
        Pictures.Icon(done, "check", Measures.Of(18, phone: 14), AwardsThemeColorsKey.awards_dc_complete_mark);
        Labels.Line(done, style.In(AwardsThemeColorsKey.awards_dc_complete_mark), AwardTexts.Completed);
        return cell.Add(new ChallengeCellView(awards, content, skeleton, icon, title, bar, progress, inProgress, done));
    }

    /// <summary>Opens the calendar at the cup's month, if the game supports it.</summary>
    public void OnClick(Pointer pointer)
    {
        // OpenCalendar comes last because it has an effect: it isn't called during a drag or while
        // the picture is missing. Without an adapter the result is null, which also differs from
        // true, so a calendar that didn't open causes neither a sound nor an analytics event.
        if (pointer.IsDragging || _cup.Picture == null || AwardMeta is not AwardChallenge cup
            || Manager.AdapterChallenges?.OpenCalendar(cup.Year, cup.Month) != true) return;
        ClickSound.Play();
        Analytics.Action(Analytics.AwardsActions.dc_calendar);
    }

    protected override void Fill(AwardMeta award)
    {
        if (award is not AwardChallenge cup) return;
        bool isDone = cup.state == AwardState.Accepted;
        _title.SetText(AwardTexts.GetMonthLocalized(cup));
        (_done.Active, _inProgress.Active) = (isDone, !isDone);
        _progress.SetText(AwardTexts.GetProgressTextLocalized(cup));
        // The cast avoids integer division: 15 of 30 days gives 0.5 instead of 0. With
        // ShowProgressOnZero, a month without completed days passes float.Epsilon, the smallest
        // value above zero, so that the bar can tell it from an empty one.
        _bar.Show(Math.Max((float)cup.CurrentValue / cup.RequiredValue, Manager.Settings.ShowProgressOnZero ? float.Epsilon : 0));
        // Must be set before PaintCup, which decides by the material. In the other order, a reused
        // cell would be tinted for its previous cup.
        _cup.Material = isDone ? null : Grey;
        PaintCup(_cup);
    }

    private static void PaintCup(Image cup)
    {
        // A completed cup has no material and loses its gradient here, so that its picture keeps
        // its own colours.
        var color = Tones.Of(AwardsThemeColorsKey.awards_dc_locked_cup);
        cup.Gradient = cup.Material == null ? null : new Gradient(color, color.Multiply(BottomTint));
    }
}
