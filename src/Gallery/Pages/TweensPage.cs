/*
 * Draws a grid of cells, one for each easing found by reflection, and a row of cards with other
 * motions below it. Cell pairs a static drawing by Curve with a moving dot, so the two can be
 * compared. Moves builds its cards first and then starts a looping animation in each. Both use
 * Dot, whose offsets count from the lower left corner of its field.
 */
using System.Reflection;
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>Every easing as a curve with a dot that moves along it, and other kinds of motion below.</summary>
internal static class TweensPage
{
    private const int Columns = 8;
    private const float Width = 112, Height = 144, Gap = 10;

    [GalleryPage("tweens", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        page = Body(page);
        int place = 0;
        // Picks up public static fields that hold an easing function and skips fields of other
        // types, so a new easing field gets its cell by itself.
        foreach (var field in typeof(Easing).GetFields(BindingFlags.Public | BindingFlags.Static))
            if (field.GetValue(null) is Func<float, float> ease) Cell(page, place++, field.Name, ease);
        // Curve needs arguments and isn't found as a field, so one sample takes the next free
        // place.
        Cell(page, place, "Curve", Easing.Curve(0.64f, 0.04f, 0.35f, 1));
        Moves(page);
    }

    private static void Cell(Node page, int place, string name, Func<float, float> ease)
    {
        // Place 9 is column 1 of row 1: x is 29 + 122 = 151 and y is 24 + 154 = 178.
        float x = 29 + place % Columns * (Width + Gap), y = 24 + place / Columns * (Height + Gap);
        var card = Put(page, new Plate { Radius = 16, Color = Surface, Shadows = Low }, x, y, Width, Height);
        Note(card, name, 0, 120, Width);
        var field = Put(card, new Curve(ease), 16, 38, 80, 52);
        var dot = Dot(field, 12);
        // Both moves run at once. The sideways one is linear and so stands for time, while the
        // upward one uses the easing, which makes the dot follow the curve. The distances 80 and
        // 52 are the size of the field and must change with it.
        new Sequence(dot)
            .Append(dot.OffsetXTo(80, 1.5).From(0).Ease(Easing.Linear))
            .Join(dot.OffsetYTo(52, 1.5).From(0).Ease(ease))
            .Interval(0.6).Loop();
    }

    private static void Moves(Node page)
    {
        // Leaves room for four rows of cells, or 32 easings; a fifth row would start at 640 and
        // run into these cards.
        const float top = 660;
        string[] names = ["Punch", "Shorter way", "Full turns", "Moves that add up", "Path"];
        float[] widths = [112, 112, 112, 234, 356];
        var cards = new Node[names.Length];
        for (int i = 0; i < names.Length; i++)
        {
            // The first three cards share the grid's step of 122; the wider ones have their own
            // places. The last starts at 639 and ends at 995, in line with the grid's right edge.
            float x = 29 + (i < 3 ? i * 122 : i == 3 ? 366 : 610);
            cards[i] = Put(page, new Plate { Radius = 16, Color = Surface, Shadows = Low }, x, top, widths[i], 92);
            Note(cards[i], names[i], 0, 72, widths[i]);
        }

        var heart = Put(cards[0], new Image(Icons.Get("life-full")), 36, 20, 40, 40);
        new Sequence(heart).Append(heart.PunchOffset(new(8, 0), 0.7)).Interval(0.8).Loop();

        var hand = Put(cards[1], new Image(Icons.Get("clock-color")), 36, 20, 40, 40);
        // The angles 300 and 60 are 120 degrees apart across zero and 240 the other way, so the
        // card shows which way the turn goes.
        new Sequence(hand).Append(hand.RotationTo(300, 0.5)).Interval(0.4).Append(hand.RotationTo(60, 0.5)).Interval(0.4).Loop();

        var gear = Put(cards[2], new Image(Icons.Get("gear")) { Color = Ink }, 36, 20, 40, 40);
        // Linear easing keeps the speed even where one turn passes into the next.
        gear.RotationBy(-360, 3).Ease(Easing.Linear).Loop(LoopKind.AddUp);

        var token = Put(cards[3], new Image(Icons.Get("token-gold")), 20, 30, 36, 36);
        // Two relative moves change the same offset at once, a slow one sideways and a quick one
        // up and down, and their effects have to add up. The token ends at 20 + 158 + 36 = 214,
        // which leaves the same margin of 20 on the right.
        token.OffsetBy(new(158, 0), 1.2).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack);
        token.OffsetBy(new(0, 14), 0.3).Loop(LoopKind.ThereAndBack);

        Vector2[] points = [new(24, 20), new(110, 60), new(190, 20), new(250, 60), new(330, 30)];
        foreach (var point in points) Put(cards[4], new Plate { Radius = Plate.Pill, Color = Track }, point.X - 4, point.Y - 4, 8, 8);
        var star = Dot(cards[4], 14);
        // The marks are placed from the top, but the star's offset counts from the bottom, so y is
        // flipped within the card's height of 92: (24, 20) becomes (24, 72).
        var path = new CurvedPath([.. points.Select(p => new Vector2(p.X, 92 - p.Y))]);
        Tween.Value(0, 1, 2, v => star.Offset = path.At(v), star).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack);
    }

    private static Node Dot(Node field, float size)
    {
        var dot = new Node("Dot", field) { Anchor = Vector2.Zero, Size = new(size) };
        dot.Add(new Plate { Radius = Plate.Pill, Color = new SKColor(0xFFEE4C2E), Edge = new(2, SKColors.White), Shadows = Low });
        return dot;
    }

    /// <summary>Draws an easing's curve over a faint frame; the curve may leave the frame.</summary>
    private sealed class Curve(Func<float, float> ease) : Drawing
    {
        /// <summary>
        /// Gives room around the field for easings that go below 0 or above 1.
        /// </summary>
        protected override float Overhang => 30;

        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            using var pen = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1.5f, Color = Tones.Line };
            // The upper line marks the value 1 and the lower one the value 0.
            canvas.DrawLine(0, 0, size.X, 0, pen);
            canvas.DrawLine(0, size.Y, size.X, size.Y, pen);
            using var line = new SKPathBuilder();
            line.MoveTo(0, size.Y);
            // Joins 80 short lines. The canvas counts y downwards, so the value is flipped: at i =
            // 40 an easing value of 0.75 in a field of 80 by 52 gives the point (40, 13). The
            // divisor 80f matters, as whole-number division would give 0 until the last step.
            for (int i = 1; i <= 80; i++) line.LineTo(size.X * i / 80, size.Y * (1 - ease(i / 80f)));
            using var path = line.Detach();
            (pen.StrokeWidth, pen.Color, pen.StrokeJoin) = (3, new SKColor(0xFF8F72EE), SKStrokeJoin.Round);
            canvas.DrawPath(path, pen);
        }
    }
}
