/*
 * Draws a pair of eyes on a difficulty button. Put attaches the drawing to the button's body, and
 * Record paints both eyes with one shared paint from the difficulty given at construction. A value
 * other than Easy and Hard opens just the left eye.
 */
namespace Twinsight.Game;

/// <summary>The game's two discs as a pair of eyes that show the difficulty: both closed, one open, or both wide open.</summary>
public sealed class DifficultyEyes : Drawing
{
    private static readonly SKColor Coral = new(0xFF, 0x6B, 0x4A), Teal = new(0x1D, 0xB3, 0xA2), Pupil = new(0x3B, 0x2A, 0x4A);

    private readonly DifficultySelectorState _difficulty;

    private DifficultyEyes(DifficultySelectorState difficulty) => (_difficulty, CatchesInput) = (difficulty, false);

    /// <summary>Adds the eyes at the left of a button.</summary>
    public static void Put(SimpleButton button, DifficultySelectorState difficulty)
    {
        var body = button.Node.GetBelow<ButtonBody>(inactive: true)?.Node ?? button.Node;
        var node = new Node("Eyes", body) { Size = new Vector2(52, 27) };
        // Keeps the eyes out of the body's layout, since they are positioned by hand.
        node.Add(new LayoutItem { Ignored = true });
        node.Add(new DifficultyEyes(difficulty)).AtStart(22);
        node.Add(new LocalizedRectNode());
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        // The eyes are drawn in a space 50 units wide. At a width of 52 the scale is 1.04, so the
        // height of 27 gives about 26 units, enough for discs that reach from 1 to 25.
        canvas.Scale(size.X / 50);
        using var paint = new SKPaint { IsAntialias = true };
        bool stares = _difficulty == DifficultySelectorState.Hard;
        DrawEye(canvas, paint, 12.5f, Coral, isOpen: _difficulty != DifficultySelectorState.Easy, stares);
        DrawEye(canvas, paint, 37.5f, Teal, isOpen: stares, stares);
    }

    private static void DrawEye(SKCanvas canvas, SKPaint paint, float x, SKColor color, bool isOpen, bool stares)
    {
        const float middle = 13;
        paint.Color = color;
        canvas.DrawCircle(x, middle, 12, paint);
        paint.Color = SKColors.White;
        if (isOpen)
        {
            // A staring eye has more white and a smaller pupil: radii 8.5 and 3.2 instead of 7 and
            // 4.
            canvas.DrawCircle(x, middle, stares ? 8.5f : 7, paint);
            paint.Color = Pupil;
            canvas.DrawCircle(x + 1, middle, stares ? 3.2f : 4, paint);
            paint.Color = SKColors.White;
            canvas.DrawCircle(x + 2.2f, middle - 1.5f, 1.3f, paint);
            return;
        }
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (true, 3, SKStrokeCap.Round);
        using var path = new SKPathBuilder();
        path.MoveTo(x - 6, middle - 1);
        // The curve reaches only halfway to its control point: from 12 at the ends it sags to 15,
        // not 18.
        path.QuadTo(x, middle + 5, x + 6, middle - 1);
        using var lid = path.Detach();
        canvas.DrawPath(lid, paint);
        // The next eye uses the same paint, and its disc would be drawn as an outline without this
        // reset.
        paint.IsStroke = false;
    }
}
