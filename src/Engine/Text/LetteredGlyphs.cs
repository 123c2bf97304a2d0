using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>Draws the letters of a text with a <see cref="Lettering"/> and the rim around them. Each is painted once and then only copied into place.</summary>
/// <remarks>Joined letters, as in Arabic, are painted as whole words.</remarks>
internal sealed class LetteredGlyphs : IDisposable
{
    // Lengths are parts of the font size. Gap is the distance between the parts of a letter, as a part of the outline's width.
    private const float Gap = 0.8f, LipHeight = 0.02f;

    // How much wider than the outline the rim is, the width below which a gap in the rim is closed, the heights of the rim's lower edge and
    // its shadow, and the space around a letter for all of this.
    private const float RimWidth = 0.235f, Closing = 0.05f, RimLipHeight = 0.045f, ShadowFall = 0.09f, Reach = 0.4f;

    // How far the ends of the longest line curve down: at most Arc, and at most ArcOfWidth for each unit of the line's width.
    private const float Arc = 0.17f, ArcOfWidth = 0.03f;

    // The parts of the total time in which the rim and each letter appear.
    private const float RimPart = 0.35f, LetterPart = 0.45f, FirstScale = 0.8f;

    // While the text moves, letters painted for another size are stretched up to this factor.
    private const float MaxStretched = 1.25f, Tolerance = 0.02f;

    // The blur (sigma) in pixels. The picture to blur is shrunk until its blur is this small, which makes no visible difference.
    private const float SoftPixels = 1.5f;

    private static readonly SKSamplingOptions LinearSampling = new(SKFilterMode.Linear);
    private static readonly float[] Tilts = [-2.6f, 1.6f, -1.2f, 2.4f, -1.8f, 1.2f, -2.2f, 2f];
    private static readonly Func<float, float> Pop = Easing.OutBackBy(1.3f);

    private readonly Lettering _look;
    private readonly float _line, _size;
    private readonly bool _readsFromRight;
    private readonly List<Piece> _pieces = [];
    private SKMatrix _place, _fromPixels;
    private SKImage? _rim;
    private Task? _painting;
    private SKRectI _area;

    /// <param name="top">The top of the layout within the text's node.</param>
    /// <param name="line">The width of the outline around the letters.</param>
    public LetteredGlyphs(TextLayout layout, float top, Lettering look, float line, float size, bool readsFromRight)
    {
        (_look, _line, _size, _readsFromRight) = (look, line, size, readsFromRight);
        float longest = layout.Size.X, arc = Math.Min(Arc * size, ArcOfWidth * longest);
        foreach (var row in layout.Lines)
        {
            int first = _pieces.Count;
            Collect(layout, row, top);
            for (int i = first; i < _pieces.Count; i++) PlaceOnArc(_pieces[i], i, row.Left + row.Place.Width / 2, longest / 2, arc);
        }
    }

    /// <summary>Returns the point at a height above the middle of a letter's foot.</summary>
    public SKPoint GetPointAbove(int letter, float height)
    {
        var piece = _pieces.Find(piece => piece.First == letter);
        return piece?.Lean.MapPoint(piece.Shape.Bounds.MidX, piece.Baseline - height) ?? new SKPoint(0, -height);
    }

    /// <summary>Returns the work that has to be done before the letters can be drawn at a place, or null. It may run on any thread.</summary>
    public Action? Prepare(in SKMatrix place)
    {
        WaitForPainting();
        return _rim == null && _pieces.Count > 0 ? CreatePaintAction(place) : null;
    }

    /// <summary>Starts to paint the letters on another thread, for the place where they will appear soon.</summary>
    public void StartPainting(in SKMatrix place)
    {
        if (_painting != null || Prepare(place) is not { } paint) return;
        _painting = App.Current.Workers.RunAsync(() =>
        {
            paint();
            return true;
        });
    }

    /// <param name="moves">Whether the text is moving. Then letters painted for a slightly different place are good enough.</param>
    /// <param name="written">The part of the letters that has appeared, from 0 to 1.</param>
    public void Draw(SKCanvas canvas, bool moves, float written, SKPaint paint)
    {
        if (_pieces.Count == 0 || written <= 0) return;
        WaitForPainting();
        var place = canvas.TotalMatrix;
        bool isExact = IsExact(place);
        if (!isExact && !(moves && IsNear(place)))
        {
            Paint(place);
            isExact = true;
        }
        canvas.Save();
        if (isExact) canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(place.TransX - _place.TransX), MathF.Round(place.TransY - _place.TransY)));
        else canvas.Concat(_fromPixels);
        bool fades = paint.Color.Alpha < 255;
        if (fades) canvas.SaveLayer(_area, paint);
        Put(canvas, _rim, _area, FirstScale + (1 - FirstScale) * Pop(Math.Min(1, written / RimPart)));
        for (int i = 0; i < _pieces.Count; i++)
        {
            int turn = _readsFromRight ? _pieces.Count - 1 - i : i;
            float begin = (1 - LetterPart) * turn / Math.Max(1, _pieces.Count - 1);
            Put(canvas, _pieces[i].Pixels, _pieces[i].Area, Pop(Math.Clamp((written - begin) / LetterPart, 0, 1)));
        }
        if (fades) canvas.Restore();
        canvas.Restore();
    }

    public void Dispose()
    {
        WaitForPainting();
        _rim?.Dispose();
        foreach (var piece in _pieces)
        {
            piece.Shape.Dispose();
            piece.Pixels?.Dispose();
        }
    }

    private void WaitForPainting()
    {
        _painting?.Wait();
        _painting = null;
    }

    private void Collect(TextLayout layout, LineBox line, float top)
    {
        int last = -1;
        SKPathBuilder? letters = null;
        foreach (var run in line.Runs)
        {
            using var font = new SKFont(run.Typeface, run.Style.FontSize) { Hinting = SKFontHinting.None };
            var places = layout.PlacesOf(line, run);
            for (int i = 0; i < places.Length; i++)
            {
                using var plain = font.GetGlyphPath(run.Glyphs[i]);
                if (plain is not { IsEmpty: false }) continue;
                using var letter = LetterParts.Spread(plain, Gap * _line * _size);
                letter.Transform(SKMatrix.CreateTranslation(places[i].X, places[i].Y + top));
                int piece = _readsFromRight ? layout.CountGaps(line, run.Clusters[i]) : run.Clusters[i];
                if (piece != last) End();
                last = piece;
                (letters ??= new SKPathBuilder()).AddPath(letter);
            }
        }
        End();

        void End()
        {
            if (letters == null) return;
            _pieces.Add(new Piece(last, letters.Detach(), line.Baseline + top));
            letters.Dispose();
            letters = null;
        }
    }

    /// <summary>Places a piece on the arc and tilts it slightly.</summary>
    private void PlaceOnArc(Piece piece, int index, float middle, float half, float arc)
    {
        float x = piece.Shape.Bounds.MidX, y = piece.Baseline - 0.35f * _size, way = (x - middle) / half;
        float angle = MathF.Atan(2 * arc * way / half) * 180 / MathF.PI;
        if (!_readsFromRight) angle += Tilts[index % Tilts.Length];
        piece.Lean = SKMatrix.CreateTranslation(0, arc * (way * way - 0.5f)).PreConcat(SKMatrix.CreateRotationDegrees(angle, x, y));
    }

    // A separate method, because the lambda's captured variables would be allocated on every call.
    private Action CreatePaintAction(SKMatrix place) => () => Paint(place);

    private void Paint(SKMatrix place)
    {
        _place = place;
        if (!place.TryInvert(out _fromPixels)) return;
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        _area = SKRectI.Empty;
        foreach (var piece in _pieces)
        {
            piece.Area = AreaOf(piece, _line);
            _area = _area.IsEmpty ? AreaOf(piece, Reach) : SKRectI.Union(_area, AreaOf(piece, Reach));
            piece.Pixels?.Dispose();
            piece.Pixels = Pixels(piece.Area, canvas => PaintLetter(canvas, piece, paint));
        }
        _rim?.Dispose();
        _rim = Pixels(_area, canvas => PaintRim(canvas, paint));

        SKRectI AreaOf(Piece piece, float reach) =>
            SKRectI.Ceiling(place.PreConcat(piece.Lean).MapRect(SKRect.Inflate(piece.Shape.Bounds, reach * _size, reach * _size)), outwards: true);

        SKImage Pixels(SKRectI area, Action<SKCanvas> draw) => PixelPool.Paint(new SKImageInfo(area.Width, area.Height), canvas =>
        {
            canvas.Translate(-area.Left, -area.Top);
            canvas.Concat(place);
            draw(canvas);
        });
    }

    private void PaintLetter(SKCanvas canvas, Piece piece, SKPaint paint)
    {
        canvas.Concat(piece.Lean);
        canvas.Translate(0, LipHeight * _size);
        Thicken(canvas, piece.Shape, _line, _look.Lip, paint);
        canvas.Translate(0, -LipHeight * _size);
        SKPoint top = new(0, piece.Baseline - 0.75f * _size), bottom = new(0, piece.Baseline);
        using var shader = SKShader.CreateLinearGradient(top, bottom, [_look.Light, _look.Face], SKShaderTileMode.Clamp);
        paint.Shader = shader;
        Thicken(canvas, piece.Shape, _line, SKColors.White, paint);
        paint.Shader = null;
    }

    /// <summary>Paints the rim, which looks like paper cut out around all letters, without holes or sharp corners between them.</summary>
    private void PaintRim(SKCanvas canvas, SKPaint paint)
    {
        // Blurring and sharpening again closes narrow gaps. The blurred picture can be small.
        float soft = Closing * _size * MathF.Abs(_place.ScaleX), scale = Math.Min(1, SoftPixels / soft);
        using var shape = PixelPool.Paint(new SKImageInfo((int)MathF.Ceiling(_area.Width * scale), (int)MathF.Ceiling(_area.Height * scale)), small =>
        {
            using var blur = SKImageFilter.CreateBlur(soft * scale, soft * scale);
            using var layer = new SKPaint { ImageFilter = blur };
            small.SaveLayer(layer);
            small.Scale(scale);
            small.Translate(-_area.Left, -_area.Top);
            small.Concat(_place);
            foreach (var piece in _pieces) PaintShape(small, piece, paint);
            small.Restore();
        });
        canvas.ResetMatrix();
        Put(_look.Shadow, ShadowFall, 1, 0);
        float sharp = 2.5f * soft, begin = 0.5f - 0.4f * sharp;
        Put(_look.RimLip, RimLipHeight, sharp, begin);
        Put(_look.Rim, 0, sharp, begin);

        void Put(SKColor color, float down, float slope, float offset)
        {
            float alpha = color.Alpha / 255f;
            using var filter = SKColorFilter.CreateColorMatrix(
                [0, 0, 0, 0, color.Red / 255f, 0, 0, 0, 0, color.Green / 255f, 0, 0, 0, 0, color.Blue / 255f, 0, 0, 0, slope * alpha, offset * alpha]);
            using var tint = new SKPaint { ColorFilter = filter };
            canvas.DrawImage(shape, SKRect.Create(0, down * _size * MathF.Abs(_place.ScaleY), shape.Width / scale, shape.Height / scale), LinearSampling, tint);
        }
    }

    private void PaintShape(SKCanvas canvas, Piece piece, SKPaint paint)
    {
        canvas.Save();
        canvas.Concat(piece.Lean);
        foreach (var contour in LetterParts.Contours(piece.Shape))
        {
            // A wide outline around a small shape leaves a gap at its edge, which the narrower outline fills.
            Thicken(canvas, contour, (_line + RimWidth) / 2, SKColors.White, paint);
            Thicken(canvas, contour, _line + RimWidth, SKColors.White, paint);
            contour.Dispose();
        }
        canvas.Restore();
    }

    // Outline and fill are drawn separately: in one step, parts with the opposite direction would get a gap around them.
    private void Thicken(SKCanvas canvas, SKPath shape, float width, SKColor color, SKPaint paint)
    {
        (paint.Color, paint.StrokeWidth, paint.Style) = (color, width * _size, SKPaintStyle.Stroke);
        canvas.DrawPath(shape, paint);
        paint.Style = SKPaintStyle.Fill;
        canvas.DrawPath(shape, paint);
    }

    private static void Put(SKCanvas canvas, SKImage? pixels, SKRectI area, float scale)
    {
        if (pixels == null || scale <= 0) return;
        if (scale == 1)
        {
            canvas.DrawImage(pixels, area.Left, area.Top, LinearSampling);
            return;
        }
        float x = (area.Left + area.Right) / 2f, y = (area.Top + area.Bottom) / 2f, right = area.Width * scale / 2, down = area.Height * scale / 2;
        canvas.DrawImage(pixels, new SKRect(x - right, y - down, x + right, y + down), LinearSampling);
    }

    private bool IsExact(in SKMatrix place)
    {
        float x = place.TransX - _place.TransX, y = place.TransY - _place.TransY;
        return _rim != null && place.ScaleX == _place.ScaleX && place.ScaleY == _place.ScaleY && place.SkewX == _place.SkewX && place.SkewY == _place.SkewY
            && MathF.Abs(x - MathF.Round(x)) < Tolerance && MathF.Abs(y - MathF.Round(y)) < Tolerance;
    }

    private bool IsNear(in SKMatrix place) => _rim != null && _place.ScaleX / place.ScaleX is > 1 / MaxStretched and < MaxStretched;

    /// <summary>A single letter, or a word of joined letters.</summary>
    private sealed class Piece(int first, SKPath shape, float baseline)
    {
        /// <summary>The index of the letter in the text; for joined letters that of the word on its line, from the left.</summary>
        public int First => first;

        public SKPath Shape => shape;

        public float Baseline => baseline;

        public SKMatrix Lean { get; set; }

        /// <summary>The position of the pixels on the screen for which they were painted.</summary>
        public SKRectI Area { get; set; }

        public SKImage? Pixels { get; set; }
    }
}
