namespace Twinsight.Engine;

/// <summary>Paints a picture in memory, in horizontal strips on several threads.</summary>
internal sealed class StripPainter : IDisposable
{
    private const int Height = 100;

    // Below this number of pixels, painting on one thread is faster than waking the others.
    private const int MinParallelPixels = 100_000;

    private readonly List<Strip> _strips = [];
    private readonly List<Action> _changedStrips = [];

    public StripPainter(SKBitmap ground)
    {
        for (int top = 0; top < ground.Height; top += Height)
            _strips.Add(new Strip(ground, new SKRectI(0, top, ground.Width, Math.Min(top + Height, ground.Height))));
    }

    /// <param name="parts">The parts that have changed, in pixels; null for everything.</param>
    public void Paint(SKPicture picture, IReadOnlyList<SKRectI>? parts)
    {
        int pixels = 0;
        for (int i = 0; i < parts?.Count; i++) pixels += parts[i].Width * parts[i].Height;
        foreach (var strip in _strips)
            if (strip.Show(picture, parts)) _changedStrips.Add(strip.Paint);
        if (App.Running is { } app && (parts == null || pixels >= MinParallelPixels)) app.Workers.DoAll(_changedStrips);
        else _changedStrips.ForEach(static paint => paint());
        _changedStrips.Clear();
    }

    public void Dispose() => _strips.ForEach(static strip => strip.Dispose());

    private sealed class Strip : IDisposable
    {
        private readonly SKCanvas _canvas;
        private readonly SKRectI _area;
        private SKPicture? _picture;

        public Strip(SKBitmap ground, SKRectI area)
        {
            (_canvas, _area) = (new SKCanvas(ground), area);
            _canvas.ClipRect(area);
            Paint = () => _canvas.DrawPicture(_picture);
        }

        public Action Paint { get; }

        /// <summary>Sets the next picture. Returns false when nothing has changed in this strip.</summary>
        public bool Show(SKPicture picture, IReadOnlyList<SKRectI>? parts)
        {
            _picture = picture;
            if (parts == null) return true;
            for (int i = 0; i < parts.Count; i++)
                if (parts[i].IntersectsWith(_area)) return true;
            return false;
        }

        public void Dispose() => _canvas.Dispose();
    }
}
