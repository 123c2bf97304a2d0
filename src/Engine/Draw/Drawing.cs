namespace Twinsight.Engine;

/// <summary>A graphic that records its shapes once and replays the recording until something changes.</summary>
public abstract class Drawing : Graphic
{
    private readonly SKPaint _faded = new();
    private PixelCache? _pixels;
    private SKPicture? _record;
    private object? _cacheKey;
    private Vector2 _size;

    protected internal override float Overhang => 0;

    /// <summary>
    /// Whether the painted pixels are kept. Use it for graphics that fill the screen or take long to paint: without a graphics card, painting
    /// them in every frame would be too slow.
    /// </summary>
    protected virtual bool ShouldCachePixels => false;

    /// <summary>A value that is equal for all drawings that look the same in the same size, so that they share their pixels. Null for no sharing.</summary>
    protected virtual object? CacheKey => null;

    /// <summary>Draws everything. (0, 0) is the upper left corner and y points down.</summary>
    protected abstract void Record(SKCanvas canvas, Vector2 size);

    protected override void Changed()
    {
        ClearCache();
        base.Changed();
    }

    protected internal sealed override Action? Prepare(in SKMatrix place, Vector2 size) =>
        ShouldCachePixels && !Sampling.HasGraphicsCard
            ? (_pixels ??= new PixelCache()).Prepare(place, size, Overhang, RecordOnce(size), IsOpaque, _cacheKey)
            : null;

    protected internal sealed override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        var record = RecordOnce(size);
        if (ShouldCachePixels && !Sampling.HasGraphicsCard
            && (_pixels ??= new PixelCache()).Draw(canvas, size, Overhang, record, IsOpaque, alpha, _cacheKey)) return;
        if (alpha >= 1)
        {
            canvas.DrawPicture(record);
            return;
        }
        // Fade the drawing as a whole, so that overlapping shapes don't show through each other.
        _faded.Color = Fade(SKColors.White, alpha);
        canvas.DrawPicture(record, _faded);
    }

    private SKPicture RecordOnce(Vector2 size)
    {
        if (_record != null && size == _size) return _record;
        ClearCache();
        (_size, _cacheKey) = (size, CacheKey is { } look ? (GetType(), look, size) : null);
        using var recorder = new SKPictureRecorder();
        Record(recorder.BeginRecording(SKRect.Inflate(new SKRect(0, 0, size.X, size.Y), Overhang, Overhang)), size);
        return _record = recorder.EndRecording();
    }

    // Free the pixels, because many inactive screens may exist behind the visible one.
    protected override void OnDisable()
    {
        _pixels?.Dispose();
        _pixels = null;
    }

    protected override void OnDestroy()
    {
        ClearCache();
        _faded.Dispose();
    }

    private void ClearCache()
    {
        _pixels?.Dispose();
        _record?.Dispose();
        _record = null;
    }
}
