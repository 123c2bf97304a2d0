/*
 * Draws a star in layers, from back to front: soft shadow, white rim, hollow star, pale foam, gold
 * and, when full, a highlight. Put creates the square node, and callers then set Fill, which
 * decides how many layers Record paints and where ClipBelow cuts them. The layers share one paint,
 * so their order and its current style matter.
 */
namespace Twinsight.DailyChallenge;

/// <summary>The star of a day, with a white rim. It fills with gold from below, and shines when it is full.</summary>
public sealed class FillingStar : ThemedDrawing
{
    // Measured on the icons' grid of 24 units.
    private const float Units = 24, Lip = 1, Rim = 2.2f, Wave = 6, Height = 1.1f, Crest = 0.9f, Empty = 22.4f, Way = 20.4f;

    private const string Face =
        "M15.51 7.37 L13.25 2.87 Q13.15 2.67 12.99 2.51 Q12.83 2.35 12.63 2.25 Q12.11 1.99 11.56 2.17 Q11.01 2.35 10.75 2.87 L8.49 7.37 L3.51 8.13 Q3.29 8.16 " +
        "3.09 8.26 Q2.89 8.37 2.73 8.53 Q2.54 8.72 2.43 8.98 Q2.32 9.24 2.33 9.52 Q2.33 9.8 2.44 10.05 Q2.54 10.31 2.74 10.51 L6.32 14.05 L5.5 19.01 Q5.47 " +
        "19.23 5.5 19.46 Q5.54 19.68 5.64 19.88 Q5.91 20.4 6.46 20.57 Q7.01 20.75 7.53 20.48 L12 18.18 L16.47 20.48 Q16.67 20.59 16.9 20.62 Q17.12 20.66 17.34 " +
        "20.62 Q17.91 20.53 18.25 20.06 Q18.59 19.58 18.5 19.01 L17.68 14.05 L21.26 10.51 Q21.42 10.35 21.52 10.15 Q21.62 9.95 21.66 9.72 Q21.75 9.15 21.4 8.68 " +
        "Q21.06 8.22 20.49 8.13 L15.51 7.37Z";

    private const string Shine =
        "M8.51 8.56 Q8.8 8.39 9.03 8.15 Q9.26 7.92 9.47 7.59 Q9.67 7.27 9.88 6.82 Q10.06 6.43 10.3 5.82 Q10.42 5.53 10.7 5.41 Q10.99 5.29 11.28 5.4 Q11.57 5.52 " +
        "11.69 5.8 Q11.81 6.09 11.7 6.38 Q11.44 7.02 11.24 7.45 Q10.99 7.99 10.73 8.39 Q10.44 8.85 10.1 9.2 Q9.73 9.57 9.29 9.84 Q9.02 10 8.72 9.93 Q8.42 9.85 " +
        "8.26 9.59 Q8.1 9.32 8.17 9.02 Q8.25 8.72 8.51 8.56Z";

    private static readonly SKColor Hollow = new(0xF6, 0xE7, 0xD6), HollowLip = new(0xE3, 0xCD, 0xB9), Foam = new(0xFF, 0xE9, 0xA8);

    private float _fill;

    private FillingStar() => CatchesInput = false;

    /// <summary>How full the star is, from 0 to 1.</summary>
    public float Fill
    {
        get => _fill;
        // The clamp lets the drawing treat exactly 0 as empty and exactly 1 as full, so a value of
        // 1.2 is stored as 1.
        set => Set(ref _fill, Math.Clamp(value, 0, 1));
    }

    protected override float Overhang => Node.Width * 0.3f;

    public static FillingStar Put(Node parent, float size) => new Node("Star", parent) { Size = new Vector2(size) }.Add(new FillingStar());

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        // From here on, coordinates are in grid units. Only the width sets the scale, so the node
        // should be square: a size of 104 gives about 4.33 pixels per unit.
        canvas.Scale(size.X / Units);
        using var face = SKPath.ParseSvgPathData(Face);
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = Rim };
        using (var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.7f))
        {
            paint.MaskFilter = soft;
            Draw(canvas, face, paint, new SKColor(0x6E, 0x3E, 0x34, 76), Lip + 1.3f);
            paint.MaskFilter = null;
        }
        // The stroke is centred on the outline, so 1.1 of its 2.2 units stay visible outside once
        // the hollow star covers the inner half. Drawing it at both heights puts the rim around
        // the lip too.
        paint.Style = SKPaintStyle.StrokeAndFill;
        Draw(canvas, face, paint, SKColors.White, Lip);
        Draw(canvas, face, paint, SKColors.White, 0);
        paint.Style = SKPaintStyle.Fill;
        Draw(canvas, face, paint, HollowLip, Lip);
        Draw(canvas, face, paint, Hollow, 0);
        if (_fill <= 0) return;
        // The surface rises as y falls: a third full gives 22.4 - 6.8 = 15.6. The 0 for a full
        // star has no effect, because ClipBelow then returns at once.
        float level = _fill < 1 ? Empty - Way * _fill : 0;
        canvas.Save();
        // The foam's clip lies 0.9 units higher than the gold's, so a pale band remains above the
        // gold. The clip must be undone before the next one, since clips only narrow each other.
        ClipBelow(canvas, level - Crest);
        Draw(canvas, face, paint, Foam, 0);
        canvas.Restore();
        ClipBelow(canvas, level);
        Draw(canvas, face, paint, Tones.HoneyLip, Lip);
        Draw(canvas, face, paint, Tones.Honey, 0);
        if (_fill < 1) return;
        using var shine = SKPath.ParseSvgPathData(Shine);
        Draw(canvas, shine, paint, Tones.Of(DailyThemeColorKey.win_screen_flares_color), 0);
    }

    /// <summary>
    /// Shifts the shape down by the given grid units. Save and restore keep the shift from adding
    /// up, while a clip set before the call still applies.
    /// </summary>
    private static void Draw(SKCanvas canvas, SKPath shape, SKPaint paint, SKColor color, float lower)
    {
        paint.Color = color;
        canvas.Save();
        canvas.Translate(0, lower);
        canvas.DrawPath(shape, paint);
        canvas.Restore();
    }

    /// <summary>Clips to the area below the wavy surface, which moves sideways as it rises.</summary>
    private void ClipBelow(SKCanvas canvas, float level)
    {
        if (_fill >= 1) return;
        using var builder = new SKPathBuilder();
        // The start stays from -12 to just below 0, so the wave always covers the left edge. Two
        // arcs span 12 units, so the wrap does not show: at a third, 14 % 12 = 2 gives -10.
        float left = -2 * Wave + _fill * 7 * Wave % (2 * Wave);
        builder.MoveTo(left, level);
        // The arcs alternate between dipping and rising, and continue until they pass the right
        // edge; the area is then closed 2 units below the grid.
        for (int i = 0; left < Units; i++, left += Wave) builder.QuadTo(left + Wave / 2, level + (i % 2 == 0 ? -Height : Height), left + Wave, level);
        builder.LineTo(left, Units + 2);
        builder.LineTo(-2 * Wave, Units + 2);
        builder.Close();
        using var gold = builder.Detach();
        canvas.ClipPath(gold, antialias: true);
    }
}
