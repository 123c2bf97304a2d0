/*
 * Builds a cell that can show either kind of event award, because cells are reused for different
 * awards. Put creates both the medal and the hanging postcard, and Fill activates one of them and
 * points Icon at its image. The base class then loads the picture into that image. Title and date
 * lie below both and are shared.
 */
namespace Twinsight.Awards;

/// <summary>A medal or a framed postcard that hangs from its peg.</summary>
internal sealed class EventCellView : AwardsCellAbstract
{
    private static readonly SKColor Thread = new(0xA8, 0x75, 0x4A);

    private readonly Text _title, _time;
    private readonly Image _medal, _postcard;
    private readonly Node _hangingPostcard;
    private readonly Plate _frame;

    /// <summary>
    /// Unlike the cup's cell, this one leaves Icon unset, because only Fill knows which of the two
    /// images is needed.
    /// </summary>
    private EventCellView(
        AwardsManager awards, Node content, SkeletonsCellController skeleton, Text title, Text time, Image medal, Image postcard, Node hanging, Plate frame)
        : base(awards, content, skeleton) =>
        (_title, _time, _medal, _postcard, _hangingPostcard, _frame) = (title, time, medal, postcard, hanging, frame);

    public static float Height => Measures.Of(208, phone: 158);

    private static float MedalSize => Measures.Of(124, phone: 84);

    private static float FrameSize => Measures.Of(108, phone: 74);

    private static float FrameTop => Measures.Of(24, phone: 20);

    public static EventCellView Put(Node cell, AwardsManager awards)
    {
        // The top of the texts, just below the frame: with the larger sizes the frame ends at 24 +
        // 108 = 132, which leaves 15 above the title at 147.
        float text = Measures.Of(147, phone: 102);
        var skeleton = SkeletonsCellController.Put(cell, (FrameTop, FrameSize, FrameSize, 14), (text + 4, FrameSize, 16, 8),
            (text + 30, FrameSize * 0.7f, 12, 6));
        var content = new Node("Content", cell).Stretch();
        var medal = new Node("Medal", content).Add(new Image { Fit = PictureFit.Inside });
        medal.Node.Add(new LocalizedRectNode());
        var (hanging, frame, postcard) = PutPostcard(content);
        // The peg belongs to the cell and not to the content, which the base class hides until the
        // picture is loaded, so the peg stays visible meanwhile.
        WoodenParts.PutPeg(cell, 0);
        // A long title needs several lines; the column keeps the date below it.
        var texts = new Node("Texts", content).Stretch(4, text, 4);
        texts.Add(new Column { Spacing = 2, ExpandWidth = true });
        var title = Labels.Lines(texts, TypeStyle.H3.WithSize(Measures.Of(18, phone: 13)), Words.Plain(""));
        var time = Labels.Line(texts, TypeStyle.Small.WithSize(Measures.Of(14, phone: 12)), Words.Plain(""));
        return cell.Add(new EventCellView(awards, content, skeleton, title, time, medal, postcard, hanging, frame));
    }

    protected override void Fill(AwardMeta award)
    {
        if (award is not AwardEvent won) return;
        _title.SetText(won.localization_key);
        _time.SetText(AwardTexts.GetCollectedDateTextLocalized(won.received_timestamp));
        (_hangingPostcard.Active, _medal.Node.Active) = (won.IsPostcard, !won.IsPostcard);
        // Changing Icon is possible here because SetData has already released the previous picture
        // through the old Icon before it calls Fill.
        Icon = won.IsPostcard ? _postcard : _medal;
        if (won.IsPostcard)
        {
            var (light, dark, lip) = ColorsOf(won.FrameType);
            (_frame.Fill, _frame.Lip) = (new Gradient(light, dark), new Line(4, lip));
            return;
        }
        // Starts from MedalSize for each award, so that a reused cell doesn't keep the previous
        // medal's extra size. An offset of (10, 4) turns 124 by 124 into 134 by 128.
        var size = new Vector2(MedalSize);
        if (won.flags.HasFlag(AwardSpecialFlags.CUSTOM_OFFSET)) size += Manager.Settings.CustomOffset;
        _medal.AtMiddle(5, size.X, size.Y);
    }

    private static (Node Hanging, Plate Frame, Image Picture) PutPostcard(Node content)
    {
        float side = FrameSize, edge = Measures.Of(9, phone: 6), white = Measures.Of(4, phone: 3);
        var hanging = new Node("Postcard", content) { Anchor = new Vector2(0.5f, 1), Pivot = new Vector2(0.5f, 1), Size = new Vector2(side, FrameTop + side) };
        // From the peg to the frame's upper corners.
        var down = new Vector2(side / 2 - 18, FrameTop - WoodenParts.Height / 2 + 2);
        // Both threads start at the peg and mirror each other: -1 leads to the left corner, 1 to
        // the right one.
        foreach (int way in new[] { -1, 1 })
        {
            var thread = new Node("Thread", hanging)
            {
                Anchor = new Vector2(0.5f, 1),
                Pivot = new Vector2(0, 0.5f),
                Offset = new Vector2(0, -WoodenParts.Height / 2),
                Size = new Vector2(down.Length(), 2)
            };
            // The pivot is the thread's left end, so it turns around the peg. Y counts downwards
            // in the vector but upwards for the angle, hence the minus, and the factor converts
            // radians to degrees. A vector of (36, 36) would give -45 degrees on the right and
            // -135 on the left.
            thread.Rotation = MathF.Atan2(-down.Y, down.X * way) * 180 / MathF.PI;
            thread.Add(new Plate { Color = Thread, Radius = 1 });
        }
        var frame = new Node("Frame", hanging).At(0, FrameTop, side, side).Add(new Plate { Radius = 14 })
            .Themed(static p => p.Shadows = [new(0, 8, 14, Tones.ShadowMiddle)]);
        // Frame, paper and picture are nested, each inset on all four sides: a side of 108 leaves
        // 108 - 2 * 9 = 90 for the paper and 90 - 2 * 4 = 82 for the picture.
        var paper = new Node("Paper", frame.Node).Stretch(edge, edge, edge, edge);
        paper.Add(new Plate { Radius = 6, Color = SKColors.White });
        var window = new Node("Window", paper).Stretch(white, white, white, white);
        // The picture covers the whole window and can be larger than it, so the mask cuts off the
        // rest and rounds the corners.
        window.Add(new Mask { Radius = 3 });
        var picture = new Node("Picture", window).Stretch().Add(new Image { Fit = PictureFit.Cover });
        picture.Node.Add(new LocalizedRectNode());
        return (hanging, frame, picture);
    }

    /// <summary>Returns the upper colour, the lower colour and the edge colour of a frame.</summary>
    private static (SKColor Light, SKColor Dark, SKColor Lip) ColorsOf(AwardFrameType frame) => frame switch
    {
        AwardFrameType.Gold => (new(0xFF, 0xE0, 0x8A), new(0xF2, 0xA9, 0x1E), new(0xC4, 0x7A, 0x08)),
        AwardFrameType.Silver => (new(0xE6, 0xEC, 0xF5), new(0xA9, 0xB5, 0xCB), new(0x7B, 0x87, 0xA1)),
        AwardFrameType.Bronze => (new(0xE9, 0xAE, 0x7E), new(0xBE, 0x72, 0x40), new(0x8A, 0x4A, 0x22)),
        AwardFrameType.Wooden => (new(0xF0, 0xC9, 0xA0), new(0xDD, 0xA8, 0x77), new(0xC0, 0x8A, 0x58)),
        _ => (new(0xFF, 0xFD, 0xF8), new(0xFF, 0xF3, 0xE4), new(0xE3, 0xCF, 0xBB)),
    };
}
