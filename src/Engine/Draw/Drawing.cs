namespace Twinsight.Engine;

/// <summary>A graphic of shapes that are drawn once, with plain canvas calls, and replayed until something changes.</summary>
public abstract class Drawing : Graphic
{
    private readonly SKPaint _faded = new();
    private KeptPixels? _pixels;
    private SKPicture? _record;
    private object? _likeness;
    private Vector2 _size;

    protected internal override float Overhang => 0;

    /// <summary>
    /// On for what fills the screen or takes long to paint: where no graphics card helps,
    /// painting it in every frame would take longer than all the rest.
    /// </summary>
    protected virtual bool KeepsPixels => false;

    /// <summary>Equal for all drawings that look the same in the same size, which share their pixels then; null where each has its own.</summary>
    protected virtual object? Likeness => null;

    /// <summary>Draws everything; (0, 0) is the upper left corner and y goes down.</summary>
    protected abstract void Record(SKCanvas canvas, Vector2 size);

    protected override void Changed()
    {
        Forget();
        base.Changed();
    }

    protected internal sealed override Action? Prepare(in SKMatrix place, Vector2 size) =>
        KeepsPixels && !Sampling.HasCard ? (_pixels ??= new KeptPixels()).Prepare(place, size, Overhang, RecordOnce(size), IsOpaque, _likeness) : null;

    protected internal sealed override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        var record = RecordOnce(size);
        if (KeepsPixels && !Sampling.HasCard && (_pixels ??= new KeptPixels()).Draw(canvas, size, Overhang, record, IsOpaque, alpha, _likeness)) return;
        if (alpha >= 1)
        {
            canvas.DrawPicture(record);
            return;
        }
        // The whole drawing fades as one, so that what lies below a shape doesn't shine through it.
        _faded.Color = Fade(SKColors.White, alpha);
        canvas.DrawPicture(record, _faded);
    }

    private SKPicture RecordOnce(Vector2 size)
    {
        if (_record != null && size == _size) return _record;
        Forget();
        (_size, _likeness) = (size, Likeness is { } look ? (GetType(), look, size) : null);
        using var recorder = new SKPictureRecorder();
        Record(recorder.BeginRecording(SKRect.Inflate(new SKRect(0, 0, size.X, size.Y), Overhang, Overhang)), size);
        return _record = recorder.EndRecording();
    }

    // Many screens may wait behind the one that is seen.
    protected override void OnDisable()
    {
        _pixels?.Dispose();
        _pixels = null;
    }

    protected override void OnDestroy()
    {
        Forget();
        _faded.Dispose();
    }

    private void Forget()
    {
        _pixels?.Dispose();
        _record?.Dispose();
        _record = null;
    }
}
