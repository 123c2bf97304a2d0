namespace Twinsight.Framework.UI.Kit;

/// <summary>Keeps a small blurred copy of the screen, for a background that shows the screen as it was.</summary>
public sealed class BackgroundBlurController
{
    private const float Share = 0.1f;

    private readonly Component? _zentHelper;
    private Texture? _capturedTexture;

    /// <param name="zentHelper">Runs the copying; without it nothing is copied.</param>
    public BackgroundBlurController(Component? zentHelper)
    {
        _zentHelper = zentHelper;
        Instance = this;
    }

    /// <summary>The one that was made last.</summary>
    public static BackgroundBlurController? Instance { get; private set; }

    public void MakeBluredTexture(Action? completed, int radius)
    {
        if (!_zentHelper.IsAlive())
        {
            completed?.Invoke();
            return;
        }
        _zentHelper.Run(Making());

        IEnumerator<Wait> Making()
        {
            yield return Wait.EndOfFrame;
            _capturedTexture?.Dispose();
            _capturedTexture = PixelBlur.Take(Share, radius);
            completed?.Invoke();
        }
    }

    /// <summary>The copy, turned around if wanted; null as long as there is none.</summary>
    public Picture? GetBluredSprite(bool isHorizontalFlipped) =>
        _capturedTexture == null || !isHorizontalFlipped ? _capturedTexture : new Flipped(_capturedTexture);

    private sealed class Flipped(Picture picture) : Picture
    {
        public override System.Numerics.Vector2 Size => picture.Size;

        public override void Draw(SKCanvas canvas, SKRect from, SKRect to, SKPaint paint)
        {
            canvas.Save();
            canvas.Scale(-1, 1, to.MidX, 0);
            picture.Draw(canvas, new SKRect(Size.X - from.Right, from.Top, Size.X - from.Left, from.Bottom), to, paint);
            canvas.Restore();
        }
    }
}
