namespace Twinsight.Framework.UI.Screens;

/// <summary>Shows within its rectangle what was on the screen when it was taken, out of focus: the backdrop of popups.</summary>
/// <remarks>Everything stays in its place on the screen, also in a window that is mirrored or moves.</remarks>
public sealed class BlurredScreen : Graphic
{
    private const float Sigma = 9;

    private readonly SKPaint _paint = new();
    private Texture? _picture;

    protected override float Overhang => 0;

    /// <summary>Whether it has a picture to show.</summary>
    public bool IsTaken => _picture != null;

    public void Take()
    {
        Forget();
        _picture = ScreenCopy.TakeBlurred(Sigma * (Node.GetAbove<Canvas>()?.PixelScale ?? 1));
        Changed();
    }

    public void Forget()
    {
        _picture?.Dispose();
        _picture = null;
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_picture == null) return;
        var screen = App.Current.Screen.Size;
        _paint.Color = Shown(alpha);
        canvas.Save();
        canvas.ClipRect(new SKRect(0, 0, size.X, size.Y));
        canvas.ResetMatrix();
        _picture.Draw(canvas, new SKRect(0, 0, _picture.Size.X, _picture.Size.Y), new SKRect(0, 0, screen.X, screen.Y), _paint);
        canvas.Restore();
    }

    protected override void OnDestroy()
    {
        Forget();
        _paint.Dispose();
    }
}
