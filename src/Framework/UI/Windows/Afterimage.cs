namespace Twinsight.Framework.UI.Screens;

/// <summary>A copy of the last frame that fades out over the next screen, so that nothing disappears abruptly.</summary>
public sealed class Afterimage : Graphic
{
    // Above the device's pages too.
    private const int DrawOrder = 1100;

    // The maximum time to hold the image in seconds, so that the screen doesn't seem frozen if loading takes longer.
    private const double MaxHoldSeconds = 0.8;

    private static readonly PerApp<Afterimage> Last = new();

    private readonly Texture _lastFrame;
    private readonly SKPaint _paint = new();
    private readonly double _seconds;
    private bool _isHeld;

    private Afterimage(Texture seen, double seconds) => (_lastFrame, _seconds, CatchesInput) = (seen, seconds, false);

    /// <summary>Whether the last image is still held because the next screen is not ready.</summary>
    public static bool IsHeld => Last.Value is { IsDestroyed: false, _isHeld: true };

    /// <summary>Shows a copy of the last frame and fades it out. Call this right before the screen changes.</summary>
    /// <param name="isHeld">Whether to keep the image until <see cref="FadeOut"/> is called, so that the empty background is not visible in between.</param>
    public static void Show(double seconds = 0.16, bool isHeld = false)
    {
        var app = App.Current;
        if (app.Screen.Size.X <= 0) return;
        // Leave out flying pictures: they continue to move, and would be visible twice.
        var flying = app.Scenes.Persistent.Root.AllBelow<FlyingPrint>().ConvertAll(static print => print.Node);
        var seen = flying.Count == 0 ? ScreenCopy.TakeLast() : ScreenCopy.TakeWithout(flying, ScreenCopy.Take);
        if (Last.Value.IsAlive()) Last.Value.Node.Parent?.Destroy();
        var canvas = new Node("Afterimage", app.Scenes.Persistent.Root) { Order = flying.Count == 0 || PanelLayer.IsAnyOpen ? DrawOrder : FlyingPrint.DrawOrder - 1 };
        canvas.Add(new Canvas { ReferenceSize = ScreenUtils.SmallestCanvas });
        var image = Last.Value = new Node("Seen", canvas).Stretch().Add(new Afterimage(seen, seconds) { _isHeld = isHeld });
        if (isHeld) Tween.Call(MaxHoldSeconds, image.Fade, image).InRealTime();
        else image.Fade();
    }

    /// <summary>Fades out a held image, because the next screen is ready.</summary>
    /// <param name="frames">The number of frames to wait first.</param>
    public static void FadeOut(int frames = 0)
    {
        if (IsHeld && Last.Value is { } image) image.Run(Waiting());

        IEnumerator<Wait> Waiting()
        {
            if (frames > 0) yield return Wait.Frames(frames);
            image.Fade();
        }
    }

    protected override float Overhang => 0;

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        _paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
        var screen = App.Current.Screen.Size;
        canvas.Save();
        // Draw the image in its original pixels, unless the window has been resized.
        canvas.ResetMatrix();
        _lastFrame.Draw(canvas, new SKRect(0, 0, _lastFrame.Width, _lastFrame.Height), new SKRect(0, 0, screen.X, screen.Y), _paint);
        canvas.Restore();
    }

    protected override void OnDestroy()
    {
        _lastFrame.Dispose();
        _paint.Dispose();
    }

    private void Fade()
    {
        _isHeld = false;
        App.Current.Tweens.Stop(this);
        Node.GetOrAdd<Group>().AlphaTo(0, _seconds).Ease(Easing.OutQuad).InRealTime().OnEnd(Node.Parent!.Destroy); // the parent is the canvas created in Show
    }
}
