namespace Twinsight.Framework.UI.Screens;

/// <summary>
/// What the screen showed a moment ago, which fades while something else takes its
/// place: so that nothing vanishes from one frame to the next.
/// </summary>
public sealed class Afterimage : Graphic
{
    // Above the device's pages too.
    private const int Above = 1100;

    // A scene that takes longer leaves nobody before a still picture.
    private const double Patience = 0.8;

    private static readonly PerApp<Afterimage> Last = new();

    private readonly Texture _seen;
    private readonly SKPaint _paint = new();
    private readonly double _seconds;
    private bool _isHeld;

    private Afterimage(Texture seen, double seconds) => (_seen, _seconds, CatchesInput) = (seen, seconds, false);

    /// <summary>Whether the last one stays until what comes next is there.</summary>
    public static bool IsHeld => Last.Value is { IsDead: false, _isHeld: true };

    /// <summary>To be called right before the screen changes.</summary>
    /// <param name="isHeld">Whether it stays as it is until <see cref="GiveWay"/>, so that no ground lies bare meanwhile.</param>
    public static void Leave(double seconds = 0.16, bool isHeld = false)
    {
        var app = App.Current;
        if (app.Screen.Size.X <= 0) return;
        // Prints that fly on would be seen twice: those that come as well as those that leave.
        var flying = app.Scenes.Lasting.Root.AllBelow<FlyingPrint>().ConvertAll(static print => print.Node);
        var seen = flying.Count == 0 ? ScreenCopy.TakeLast() : ScreenCopy.Without(flying, ScreenCopy.Take);
        if (Last.Value.IsAlive()) Last.Value.Node.Parent?.Destroy();
        var canvas = new Node("Afterimage", app.Scenes.Lasting.Root) { Order = flying.Count == 0 || PanelLayer.IsAnyOpen ? Above : FlyingPrint.Above - 1 };
        canvas.Add(new Canvas { Reference = ScreenUtils.SmallestCanvas });
        var image = Last.Value = new Node("Seen", canvas).Stretch().Add(new Afterimage(seen, seconds) { _isHeld = isHeld });
        if (isHeld) Tween.Call(Patience, image.Fade, image).InRealTime();
        else image.Fade();
    }

    /// <summary>What it was held for is there.</summary>
    /// <param name="frames">How many pass before it fades.</param>
    public static void GiveWay(int frames = 0)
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
        // Pixel on pixel, unless the window has got another size since.
        canvas.ResetMatrix();
        _seen.Draw(canvas, new SKRect(0, 0, _seen.Width, _seen.Height), new SKRect(0, 0, screen.X, screen.Y), _paint);
        canvas.Restore();
    }

    protected override void OnDestroy()
    {
        _seen.Dispose();
        _paint.Dispose();
    }

    private void Fade()
    {
        _isHeld = false;
        App.Current.Tweens.Stop(this);
        Node.Need<Group>().AlphaTo(0, _seconds).Ease(Easing.OutQuad).InRealTime().OnEnd(Node.Parent!.Destroy); // its canvas
    }
}
