namespace Twinsight.LiveOps;

/// <summary>The background of the postcards: the event's colours, two faint discs and the distant wave.</summary>
internal sealed class PostcardBackground : ThemedDrawing
{
    private SKColor _top, _bottom, _wave;

    protected override bool IsOpaque => true;

    protected override bool ShouldCachePixels => true;

    private static float WaterHeight => Measures.Of(96, phone: 84);

    /// <param name="wave">The colour of the nearer wave; the distant one is a mix of it and the background.</param>
    public void SetColors(SKColor top, SKColor bottom, SKColor wave)
    {
        (_top, _bottom, _wave) = (top, bottom, wave);
        Changed();
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        SKColor top = NightFilter.GetSkyColor(_top), bottom = NightFilter.GetSkyColor(_bottom);
        using var paint = new SKPaint { IsAntialias = true };
        paint.Color = bottom;
        canvas.DrawRect(0, size.Y / 2, size.X, size.Y / 2, paint);
        ScreenBackground.DrawSky(canvas, size with { Y = size.Y - WaterHeight }, top, bottom, paint);
        float radius = Math.Max(0.27f * size.X, 0.42f * size.Y);
        paint.Color = SKColors.White.WithAlpha(33);
        canvas.DrawCircle(size.X / 2 - 0.62f * radius, size.Y * 0.44f, radius, paint);
        canvas.DrawCircle(size.X / 2 + 0.62f * radius, size.Y * 0.44f, radius, paint);
        paint.Color = NightFilter.On(_wave).Mix(bottom, 0.25f);
        MapShore.DrawWave(canvas, size, size.Y - WaterHeight, 0, paint);
    }
}

/// <summary>The nearer wave, drawn in front of the pictures in the water.</summary>
internal sealed class PostcardWave : ThemedDrawing
{
    protected override bool ShouldCachePixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = NightFilter.On(GetShownColor()) };
        MapShore.DrawWave(canvas, size, 6, 0.5f, paint);
    }
}
