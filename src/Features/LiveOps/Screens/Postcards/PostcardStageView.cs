/*
 * Builds one card of the strip in one of three forms, chosen by the state of its PostcardStage,
 * which stays fixed for the life of the view. Put stacks the paper, a masked inside and a counter
 * on a face node; the inside holds the locked back, the picture with a grid of letters, or the
 * picture with stamp and postmark. PostcardStrip calls SetUpAlpha on its cards whenever it moves,
 * and PostcardScreenVc starts the win animation and waits for its end. The two nested drawings
 * share DrawWaves and the ink colour.
 */
namespace Twinsight.LiveOps;

/// <summary>A postcard. It shows letters for its levels above the picture, the whole picture when they are completed, or its back while it is locked.</summary>
public sealed class PostcardStageView : Component
{
    private const float FadeSeconds = 0.33f, UnselectedAlpha = 0.85f, StampTilt = -5;

    /// <summary>
    /// Animations scale and fade this child, not the card node itself, because PostcardStrip keeps
    /// the window's scale on the card.
    /// </summary>
    private readonly Node _face;
    private readonly Group _group;
    /// <summary>
    /// Null unless the card is complete and has a stamp.
    /// </summary>
    private readonly IdleMotion? _idle;
    private Tween? _fade;

    private PostcardStageView(Node face, StageState state, IReadOnlyList<PostcardLevelView> letters, IdleMotion? idle = null) =>
        (_face, State, Letters, _idle, _group) = (face, state, letters, idle, face.Add(new Group()));

    public StageState State { get; }

    /// <summary>The letters of the levels; empty unless the card is being played.</summary>
    public IReadOnlyList<PostcardLevelView> Letters { get; }

    /// <param name="stamp">The picture of the stamp; null for none.</param>
    internal static PostcardStageView Put(Node strip, PostcardStage stage, Picture? stamp, PostcardLevelViewSettings look, float size)
    {
        float frame = Measures.Of(12, phone: 9), radius = Measures.Of(18, phone: 15);
        var card = new Node("Card", strip) { Size = new Vector2(size) };
        var face = new Node("Face", card).Stretch();
        PutPaper(face, Measures.Of(28, phone: 22));
        var inside = new Node("Inside", face).Stretch(frame, frame, frame, frame);
        inside.Add(new Mask { Radius = radius });
        // A locked card ends here: it gets no picture, letters or counter.
        if (stage.State == StageState.Locked)
        {
            PutBack(inside, stamp);
            return card.Add(new PostcardStageView(face, stage.State, []));
        }
        var picture = new Node("Picture", inside).Stretch();
        picture.Add(new Image(stage.Picture) { Fit = PictureFit.Cover });
        picture.Add(new LocalizedRectNode());
        var letters = new List<PostcardLevelView>();
        if (stage.State == StageState.Playing)
        {
            // Otherwise the picture would show through the letters while they fade in.
            EventScreenFrame.FadeIn(picture, isLast: true);
            const float Gap = 6;
            // The smallest square grid that holds all levels: 5 levels give 3 columns. The 0.001
            // keeps a root that comes out a hair above a whole number from adding a column, so 9
            // levels stay at 3. At least one column avoids a division by zero below.
            int side = Math.Max(1, (int)Math.Ceiling(Math.Sqrt(stage.Levels.Count) - 0.001));
            // There is a gap before, between and after the cells. A card of 400 with a frame of 12
            // and 3 columns gives (400 - 24 - 24) / 3 = 117.3.
            float cell = (size - 2 * frame - Gap * (side + 1)) / side;
            // Below all letters, so that the paper of one letter doesn't cover another letter.
            var papers = new Node("Papers", inside).Stretch();
            for (int i = 0; i < stage.Levels.Count; i++)
            {
                // Letters fill the rows one by one: with 3 columns, index 4 is in column 1 of row
                // 1.
                float left = i % side * (cell + Gap), top = i / side * (cell + Gap);
                // The underlay reaches one gap beyond its letter on each side, so neighbours
                // overlap by a gap and no strip of the picture is left between them. With the
                // numbers above, the third ends at 2 * 123.3 + 129.3 = 376, the full inner width.
                var paper = new Node("Paper", papers).At(left, top, cell + 2 * Gap, cell + 2 * Gap);
                letters.Add(PostcardLevelView.Put(new Node("Letter", inside).At(left + Gap, top + Gap, cell, cell), paper, i + 1, stage.Levels[i], look, cell));
            }
        }
        var idle = stage.State == StageState.Complete ? PutStamp(inside, stamp, size) : null;
        // The counter goes on the face because it hangs over the lower edge, where the mask of the
        // inside would cut it.
        PutCounter(face, stage);
        return card.Add(new PostcardStageView(face, stage.State, letters, idle));
    }

    /// <summary>
    /// Makes the card slightly transparent while another one is selected, unless its letters would let
    /// the picture show through. The stamp of a completed card moves only while the card is selected.
    /// </summary>
    public void SetUpAlpha(bool isShow, bool isAnimated)
    {
        _idle?.Enabled = isShow;
        _group.CatchesInput = isShow;
        // A fade that is still running would go on writing the alpha and undo the new value.
        _fade?.Stop();
        float alpha = isShow || Letters.Count > 0 ? 1 : UnselectedAlpha;
        if (isAnimated) _fade = _group.AlphaTo(alpha, FadeSeconds).Ease(Easing.OutQuad).InRealTime();
        else _group.Alpha = alpha;
    }

    /// <summary>Plays the animation of a completed card.</summary>
    public void StartWinAnimation(Action onFinished)
    {
        // The jump takes 0.33 + 0.5 seconds, and the second step brings the face back to full
        // scale before onFinished runs.
        var jump = new Sequence(this);
        jump.Append(_face.ScaleTo(0.4f, 0.33).Ease(Easing.OutQuad));
        jump.Append(_face.ScaleTo(1, 0.5).Ease(Easing.OutBack));
        jump.InRealTime().OnEnd(onFinished);
    }

    /// <summary>Adds the paper of a card, whose edge is visible around the picture.</summary>
    internal static void PutPaper(Node card, float radius) =>
        card.Add(new Plate { Radius = radius, Shadows = [new Shadow(0, 16, 34, SKColors.Black.WithAlpha(46))] }).In(Tone.Print)
            .Themed(static plate => plate.Lip = new Line(5, NightFilter.On(new SKColor(0xD3, 0xE2, 0xE6))));

    /// <summary>Adds a stamp and a postmark to the upper corner of a completed card.</summary>
    private static IdleMotion? PutStamp(Node inside, Picture? stamp, float size)
    {
        var corner = new Node("Corner", inside).Stretch();
        corner.Add(new LocalizedRectNode());
        // Without a stamp only the postmark is drawn, and the method returns null, as there is
        // nothing to move.
        var picture = stamp == null ? null
            : new Node("Stamp", corner) { Anchor = new Vector2(0.86f, 0.835f), Size = new Vector2(0.2f, 0.24f) * size, Rotation = StampTilt };
        picture?.Add(new Image(stamp) { Fit = PictureFit.Inside, CatchesInput = false });
        new Node("Postmark", corner) { Anchor = new Vector2(0.72f, 0.76f), Size = new Vector2(0.34f, 0.2f) * size, Rotation = 8 }
            .Add(new Postmark { Color = CardBack.Ink.WithAlpha(200), CatchesInput = false });
        // The swing is added to the resting tilt; setting the wave alone would straighten the
        // stamp.
        return picture?.Add(new IdleMotion(time => picture.Rotation = StampTilt + 6 * IdleMotion.Wave(time, 2.6f)));
    }

    private static void PutCounter(Node face, PostcardStage stage)
    {
        int done = stage.Levels.Count(static level => level.State == LiveOpsLevelState.Complete), all = stage.Levels.Count;
        float height = Measures.Of(44, phone: 38);
        var pill = Cards.Put(face, Tone.Surface).Themed(static p => p.Shadows = Elevation.Middle).Node;
        pill.Name = "Counter";
        (pill.Anchor, pill.Offset) = (new Vector2(0.5f, 0), new Vector2(0, 3));
        pill.Add(new LayoutItem { MinHeight = height, PreferredHeight = height });
        pill.AsRow(8, 16);
        pill.Height = height;
        // A card without levels has 0 of 0 done and gets the check mark too.
        if (done == all) Disc.Flat(pill, height * 0.58f, Tone.TealLight, "check", height * 0.4f, Tone.White);
        else Pictures.Icon(pill, "mail", height * 0.5f, Tone.TealText);
        Labels.Line(pill, TypeStyle.H3.WithSize(Measures.Of(20, phone: 17)), Words.Format(nameof(LiveOpsLKeys.liveops_postcard_progress), done, all));
    }

    private static void PutBack(Node inside, Picture? stamp)
    {
        // The drawn back comes first, so that stamp, lock and words lie on top of it.
        inside.Add(new CardBack());
        if (stamp != null) new Node("Stamp", inside)
        {
            AnchorMin = new Vector2(0.69f, 0.63f),
            AnchorMax = new Vector2(0.97f, 0.97f),
            ExtraSize = Vector2.Zero,
            Rotation = -5
        }.Add(new Image(stamp) { Fit = PictureFit.Inside });
        float lockSize = Measures.Of(76, phone: 60);
        var disc = new Node("Lock", inside) { Size = new Vector2(lockSize) };
        disc.Add(new Plate { Radius = Plate.Pill, Color = SKColors.White, Shadows = [new Shadow(0, 6, 14, SKColors.Black.WithAlpha(40))] });
        MapLevel.PutIcon(disc, "lock", lockSize * 0.5f, CardBack.Ink);
        // Anchors count from the bottom, while CardBack draws from the top. The words thus fill
        // the lower left part, clear of the mark that is drawn at 0.2 of the height from the top.
        var words = Labels.Put(inside, Measures.Of(TypeStyle.H2, phone: TypeStyle.H3).In(null), nameof(LiveOpsLKeys.liveops_postcard_eventscrn_disabledtext));
        words.Color = CardBack.Ink;
        // The box is set by the anchors below, so nothing else may size the label to its text.
        words.Node.Get<Fitter>()?.Remove();
        (words.Node.AnchorMin, words.Node.AnchorMax) = (new Vector2(0.06f, 0.12f), new Vector2(0.46f, 0.38f));
        (words.Node.ExtraSize, words.Node.Offset) = (Vector2.Zero, Vector2.Zero);
        words.Align = new TextAlign(HorizontalAlign.Left);
    }

    /// <summary>The address side of a postcard.</summary>
    private sealed class CardBack : ThemedDrawing
    {
        public static readonly SKColor Ink = new(0x6B, 0x55, 0x70);

        private static readonly SKColor Paper = new(0xFF, 0xF6, 0xE8), Rule = new(0xE8, 0xD8, 0xC2), Mark = new(0xD8, 0xC0, 0xA4);

        protected override bool ShouldCachePixels => true;

        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            var (w, h) = (size.X, size.Y);
            using var paint = new SKPaint { IsAntialias = true, Color = NightFilter.GetPaperColor(Paper) };
            canvas.DrawRect(0, 0, w, h, paint);
            (paint.Color, paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (NightFilter.GetPaperColor(Rule), true, w * 0.01f, SKStrokeCap.Round);
            // The dividing line is left open between 0.31 and 0.63 of the height for the lock. At
            // a height of 376 the opening runs from 117 to 237, and a lock of 76 in the centre
            // takes 150 to 226.
            canvas.DrawLine(w / 2, h * 0.07f, w / 2, h * 0.31f, paint);
            canvas.DrawLine(w / 2, h * 0.63f, w / 2, h * 0.93f, paint);
            // Three address lines, the last one shorter.
            for (int i = 0; i < 3; i++) canvas.DrawLine(w * 0.57f, h * (0.69f + i * 0.1f), w * (i == 2 ? 0.81f : 0.93f), h * (0.69f + i * 0.1f), paint);
            (paint.Color, paint.StrokeWidth) = (NightFilter.GetPaperColor(Mark), w * 0.008f);
            // The circle's left edge is at 0.21 of the width, and the waves end at 0.19, so they
            // don't touch.
            canvas.DrawCircle(w * 0.3f, h * 0.2f, w * 0.09f, paint);
            Postmark.DrawWaves(canvas, w * 0.1f, h * 0.15f, w * 0.09f, h * 0.035f, paint);
        }
    }

    /// <summary>The postmark on a completed card.</summary>
    private sealed class Postmark : Drawing
    {
        /// <summary>
        /// Draws three wavy lines below each other, starting at x and y. The caller's paint decides
        /// colour and thickness and must already be set to stroke, or the curves would be filled.
        /// </summary>
        public static void DrawWaves(SKCanvas canvas, float x, float y, float width, float gap, SKPaint paint)
        {
            using var path = new SKPathBuilder();
            for (int line = 0; line < 3; line++)
            {
                path.MoveTo(x, y + line * gap);
                // Four curves of a quarter of the width each, bent up and down in turn. A curve
                // reaches half as far as its control point, so with a gap of 20 the lines swing by
                // 5 and stay apart.
                for (int i = 0; i < 4; i++) path.RQuadTo(width / 8, i % 2 == 0 ? -gap / 2 : gap / 2, width / 4, 0);
            }
            using var waves = path.Detach();
            canvas.DrawPath(waves, paint);
        }

        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            // Sizes follow the height, so the ring stays round in the wide node. Its centre is
            // moved right by the line's thickness to keep the left edge inside: at a height of 80,
            // radius 38.4 and thickness 3.6 put the edge at 1.8.
            float radius = size.Y * 0.48f, thick = size.Y * 0.045f;
            using var paint = new SKPaint
            {
                IsAntialias = true,
                Color = GetShownColor(),
                IsStroke = true,
                StrokeWidth = thick,
                StrokeCap = SKStrokeCap.Round,
                StrokeJoin = SKStrokeJoin.Round
            };
            canvas.DrawCircle(radius + thick, size.Y / 2, radius, paint);
            canvas.DrawCircle(radius + thick, size.Y / 2, radius * 0.74f, paint);
            // The waves start just right of the ring and stop a tenth of the radius before the
            // node's edge: at 136 by 80 they run from 84.5 to 132.2.
            DrawWaves(canvas, radius * 2.2f, size.Y * 0.24f, size.X - radius * 2.3f, size.Y * 0.2f, paint);
            // The paint is shared, so the thicker line for the tick may be set only after rings
            // and waves are drawn.
            paint.StrokeWidth = thick * 2;
            using var path = new SKPathBuilder();
            path.MoveTo(radius * 0.72f, size.Y * 0.52f);
            path.LineTo(radius * 0.98f, size.Y * 0.64f);
            path.LineTo(radius * 1.45f, size.Y * 0.36f);
            using var tick = path.Detach();
            canvas.DrawPath(tick, paint);
        }
    }
}

/// <summary>The data of a postcard.</summary>
public sealed record PostcardStage(Picture? Picture, IReadOnlyList<LiveOpsLevel> Levels, StageState State);

/// <summary>The state of a postcard.</summary>
public enum StageState { Locked = 0, Playing = 1, Complete = 2 }
