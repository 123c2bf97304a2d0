namespace Twinsight.Framework.UI.Screens;

/// <summary>
/// What the screen showed a moment ago, which fades while something else takes its
/// place: so that nothing vanishes from one frame to the next.
/// </summary>
public sealed class Afterimage : Graphic
{
    // Above the device's pages too.
    private const int Above = 1100;

    private static readonly PerApp<Node> Last = new();

    private readonly SKPaint _paint = new();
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
        new Node("Seen", canvas).Stretch().Add(new Afterimage(seen)).AlphaTo(0, seconds).Ease(Easing.OutQuad).InRealTime().OnEnd(canvas.Destroy);
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        _paint.Color = Shown(alpha);
        canvas.Save();
        canvas.ResetMatrix();
        canvas.SaveLayer(_paint);
        canvas.DrawPicture(_seen);
        canvas.Restore();
        canvas.Restore();
    }

    protected override void OnDestroy()
    {
        _seen.Dispose();
        _paint.Dispose();
    }
}
