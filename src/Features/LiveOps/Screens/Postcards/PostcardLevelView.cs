/*
 * Draws a level of the playing postcard as a sealed envelope that can be selected and thrown off
 * the card. Put builds the nodes in a cell from PostcardStageView and hides them at once if the
 * level is complete. Select swaps the numbered seal for the play disc, and FlyAway brings a hidden
 * letter back for one last animation. The underlay has another parent than the cell, so whatever
 * shows or hides the letter must switch both nodes.
 */
namespace Twinsight.LiveOps;

/// <summary>A level on a postcard: a letter that covers a part of the picture until the level is completed.</summary>
public sealed class PostcardLevelView : Component
{
    private const float LookSeconds = 0.5f, FlySeconds = 0.7f;

    private static readonly SKColor[] Seals = [new(0x0D, 0x80, 0x74), new(0x77, 0x57, 0xDB), new(0x3B, 0x6F, 0xC4)];

    private static readonly SKColor Paper = new(0xFB, 0xEB, 0xD6), Track = new(0xE4, 0xD2, 0xBC), Blank = new(0xEB, 0xD5, 0xB8);

    /// <summary>
    /// _paper is the underlay that Put receives as under, not the envelope node, which is called
    /// paper there.
    /// </summary>
    private readonly Node _paper, _seal, _selected, _frame;

    private PostcardLevelView(LiveOpsLevel level, Node paper, Node seal, Node selected, Node frame, SimpleButton button) =>
        (Level, _paper, _seal, _selected, _frame, Button) = (level, paper, seal, selected, frame, button);

    public LiveOpsLevel Level { get; }

    public SimpleButton Button { get; }

    /// <param name="under">A node below the letter. It is slightly larger, to hide the picture around the letter.</param>
    /// <param name="number">The number of the letter on its card.</param>
    internal static PostcardLevelView Put(Node cell, Node under, int number, LiveOpsLevel level, PostcardLevelViewSettings look, float size)
    {
        cell.Name = $"Letter {level.LevelNum}";
        bool isBegun = level.Progress > LiveOpsStageBasedEvent.Epsilon;
        var colors = look.Difficulties.Find(setting => setting.Difficulty == level.Difficulty);
        var paper = new Node("Paper", cell).Stretch().Add(new Envelope(colors?.BackgroundColor ?? Paper));
        paper.Node.Add(new LocalizedRectNode());
        // Without a setting for the difficulty, colors is null and the seal is picked by number: 0
        // and 1 give the first colour, 2 the second, 3 and above the third.
        var color = colors?.MainColor ?? Seals[Math.Clamp(level.Difficulty, 1, Seals.Length) - 1];
        under.Add(new Plate { CatchesInput = false }).Themed(static plate => plate.Color = NightFilter.GetPaperColor(Blank));

        var seal = new Node("Seal", cell);
        if (isBegun)
        {
            var ring = RoundedProgressBar.Put(seal, size * 0.5f, colors?.ProgressBackgroundColor ?? Track, color, hasValue: false);
            ring.ShowLevel(level.Progress);
        }
        // The ring takes half of the letter's size, so the disc shrinks to fit inside: for a
        // letter of 100, a disc of 34 in a ring of 50.
        var disc = PutDisc(seal, size * (isBegun ? 0.34f : 0.42f), color);
        Labels.Line(disc, TypeStyle.H3.WithSize(disc.Width * 0.46f).In(Tone.White), Words.Plain(Numbers.Text(number)));

        var frame = new Node("Frame", cell).Stretch();
        frame.Add(new Plate { Radius = size * 0.1f, Color = SKColors.White.WithAlpha(1), Edge = new Line(size * 0.05f, Tones.Coral), CatchesInput = false });
        var selected = Disc.Raised(cell, size * 0.54f, ButtonColors.Coral, size * 0.035f, glows: false).Node;
        Pictures.Icon(selected, "play", size * 0.3f, Tone.White);
        selected.Add(new IdleMotion(
            time => selected.Scale = new Vector2(float.Lerp(1, look.SelectedAnimationScale, IdleMotion.Wave(time, 2 * look.SelectedAnimationDuration)))));

        cell.Add(new InputCatcher());
        var button = cell.Add(new SimpleButton());
        button.Interactable = level.State != LiveOpsLevelState.Locked;
        var view = cell.Add(new PostcardLevelView(level, under, seal, selected, frame, button));
        view.Select(false);
        // A completed level shows its part of the picture.
        cell.Active = under.Active = level.State != LiveOpsLevelState.Complete;
        return view;
    }

    /// <summary>
    /// Exactly one of the seal and the play disc is active; the frame goes with the disc.
    /// </summary>
    public void Select(bool isSelected) => (_seal.Active, _selected.Active, _frame.Active) = (!isSelected, isSelected, isSelected);

    /// <summary>Shows the letter of a completed level again, and lets it fly off the picture.</summary>
    public void FlyAway()
    {
        var group = Node.GetOrAdd<Group>();
        (Node.Active, group.CatchesInput) = (true, false);
        // The underlay isn't a child of this node, so the group above can't fade it and it needs
        // its own.
        var paper = _paper.GetOrAdd<Group>();
        (_paper.Active, paper.Alpha) = (true, 1);
        Node.ToFront();
        // The letter rests for 0.5 seconds, then moves, grows, turns and fades together within
        // 0.7. The underlay is gone after 0.35, so the picture is bare while the letter is still
        // on its way. The last call hides both nodes again, as Put had left them.
        new Sequence(this).Interval(LookSeconds)
            .Append(Node.OffsetTo(Node.Offset + new Vector2(Node.Width / 4, Node.Height / 2), FlySeconds).Ease(Easing.InCubic))
            .Join(Node.ScaleTo(1.25f, FlySeconds).Ease(Easing.OutQuad))
            .Join(Node.RotationTo(-14, FlySeconds))
            .Join(group.AlphaTo(0, FlySeconds).Ease(Easing.InQuad))
            .Join(paper.AlphaTo(0, FlySeconds / 2))
            .Call(() => Node.Active = _paper.Active = false)
            .InRealTime();
    }

    private static Node PutDisc(Node parent, float size, SKColor color)
    {
        var disc = new Node("Disc", parent) { Size = new Vector2(size) };
        disc.Add(new Plate { Radius = Plate.Pill, Color = color, Lip = new Line(size * 0.05f, color.Mix(SKColors.Black, 0.25f)) });
        return disc;
    }

    /// <summary>The back of a closed envelope.</summary>
    private sealed class Envelope(SKColor paper) : ThemedDrawing
    {
        private static readonly SKColor Flap = new(0xFF, 0xFD, 0xF8), Fold = new(0xDF, 0xC6, 0xA8);

        protected override float Overhang => 3;

        protected override bool ShouldCachePixels => true;

        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            var (w, h) = (size.X, size.Y);
            float radius = w * 0.1f;
            using var paint = new SKPaint { IsAntialias = true, Color = NightFilter.GetPaperColor(Fold) };
            // The darker shape lies 2 lower than the paper, which leaves a thin rim visible at the
            // bottom.
            canvas.DrawRoundRect(0, 2, w, h, radius, radius, paint);
            paint.Color = NightFilter.GetPaperColor(paper);
            canvas.DrawRoundRect(0, 0, w, h, radius, radius, paint);
            using var round = new SKRoundRect(new SKRect(0, 0, w, h), radius);
            // Clipping starts only after the rim is drawn, or the rim would be cut off. From here
            // on, folds and flap end at the rounded corners.
            canvas.ClipRoundRect(round, antialias: true);
            (paint.Color, paint.StrokeWidth, paint.IsStroke) = (NightFilter.GetPaperColor(Fold), 2, true);
            // The side folds end just beneath the flap, which is painted over them later: at 0.42
            // of the width its edge lies at 0.526 of the height, and the folds stop at 0.52.
            canvas.DrawLine(0, h, w * 0.42f, h * 0.52f, paint);
            canvas.DrawLine(w, h, w * 0.58f, h * 0.52f, paint);
            using var path = new SKPathBuilder();
            // The flap starts above the envelope, so that the clip removes its upper outline.
            path.MoveTo(0, -2);
            path.LineTo(0, h * 0.14f);
            path.LineTo(w / 2, h * 0.6f);
            path.LineTo(w, h * 0.14f);
            path.LineTo(w, -2);
            path.Close();
            using var flap = path.Detach();
            (paint.Color, paint.IsStroke) = (NightFilter.GetPaperColor(Flap), false);
            canvas.DrawPath(flap, paint);
            (paint.Color, paint.IsStroke) = (NightFilter.GetPaperColor(Fold), true);
            canvas.DrawPath(flap, paint);
        }
    }
}
