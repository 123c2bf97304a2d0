namespace Twinsight.Engine;

/// <summary>A graphic of shapes that are drawn once, with plain canvas calls, and replayed until something changes.</summary>
public abstract class Drawing : Graphic
{
    private readonly SKPaint _faded = new();
    private KeptPixels? _pixels;
    private SKPicture? _record;
    private Vector2 _size;

    protected internal override float Overhang => 0;

    /// <summary>
    /// On for what fills the screen or takes long to paint: where no graphics card helps,
    /// painting it in every frame would take longer than all the rest.
    /// </summary>
    protected virtual bool KeepsPixels => false;

    /// <summary>Draws everything; (0, 0) is the upper left corner and y goes down.</summary>
    protected abstract void Record(SKCanvas canvas, Vector2 size);

    protected override void Changed()
    {
        Forget();
        base.Changed();
    }

    protected internal sealed override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_record == null || size != _size)
        {
            Forget();
            _size = size;
            using var recorder = new SKPictureRecorder();
            Record(recorder.BeginRecording(SKRect.Inflate(new SKRect(0, 0, size.X, size.Y), Overhang, Overhang)), size);
            _record = recorder.EndRecording();
        }
        if (KeepsPixels && !Sampling.HasCard && (_pixels ??= new KeptPixels()).Draw(canvas, size, Overhang, _record, IsOpaque, alpha)) return;
        if (alpha >= 1)
        {
            canvas.DrawPicture(_record);
            return;
        }
        // The whole drawing fades as one, so that what lies below a shape doesn't shine through it.
        _faded.Color = Fade(SKColors.White, alpha);
        canvas.DrawPicture(_record, _faded);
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
