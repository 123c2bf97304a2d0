namespace Twinsight.Framework.UI.Screens;

/// <summary>
/// What the screen showed a moment ago, which fades while something else takes its
/// place: so that nothing vanishes from one frame to the next.
/// </summary>
public sealed class Afterimage : Drawing
{
    // Above the device's pages too.
    private const int Above = 1100;

    private static readonly PerApp<Node> Last = new();

    private readonly SKPicture _seen;

    private Afterimage(SKPicture seen) => (_seen, CatchesInput) = (seen, false);

    /// <summary>To be called right before the screen changes.</summary>
    public static void Leave(double seconds = 0.16)
    {
        var app = App.Current;
        // What lies over a new player's first scenes stays as they change.
        if (app.Screen.Size.X <= 0 || Opening.Current != null) return;
        // A print that flies on would be seen twice.
        var flying = FlyingPrint.Current?.Node.Need<Group>();
        flying?.Alpha = 0;
        var seen = ScreenCopy.Record();
        flying?.Alpha = 1;
        Last.Value?.Destroy();
        var canvas = new Node("Afterimage", app.Scenes.Lasting.Root) { Order = flying == null || PanelLayer.IsAnyOpen ? Above : FlyingPrint.Above - 1 };
        canvas.Add(new Canvas { Reference = ScreenUtils.SmallestCanvas });
        Last.Value = canvas;
        new Node("Seen", canvas).Stretch().Add(new Afterimage(seen)).Node.Need<Group>().AlphaTo(0, seconds).Ease(Easing.OutQuad).InRealTime().OnEnd(canvas.Destroy);
    }

    protected override bool KeepsPixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        canvas.Scale(size.X / _seen.CullRect.Width, size.Y / _seen.CullRect.Height);
        canvas.DrawPicture(_seen);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _seen.Dispose();
    }
}
