namespace Twinsight.Game;

/// <summary>Lets won coins fly to the counter of the player's coins.</summary>
internal static class CoinsFlight
{
    private const int Count = 5;
    private const float Delay = 0.1f, Seconds = 0.5f, Size = 46;
    private const string Sound = "CoinsCollect";

    /// <param name="sky">The parent node of the flying coins. The animation ends together with it.</param>
    /// <param name="coins">The number of coins that were won.</param>
    /// <param name="onLanded">Called each time a coin lands, with the number of coins still to land.</param>
    public static Sequence Start(Node sky, Node from, Counter to, int coins, Action<int> onLanded)
    {
        int owned = to.Value;
        PlaybackController.StopAllSounds();
        PlaybackController.PlaySound(Sound);
        var flight = new Sequence(sky);
        for (int i = 0; i < Count; i++)
        {
            float start = Delay * i, landed = (i + 1f) * coins / Count;
            flight.Call(start, () => Fly(sky, from.Position, to.Icon.Node.Position)).Call(start + Seconds, () =>
            {
                to.Show((int)MathF.Round(owned + landed));
                onLanded((int)MathF.Round(coins - landed));
                Strokes.Put(to.Node, to.Icon.Node.Position);
            });
        }
        return flight;
    }

    private static void Fly(Node sky, Vector2 from, Vector2 to)
    {
        var coin = Pictures.Icon(sky, "coin", Size).Node;
        coin.Position = from;
        coin.Scale = Vector2.Zero;
        coin.ScaleTo(1, Seconds);
        // The coin flies up first, and then sideways.
        var arc = new CurvedPath(from, Vector2.Lerp(from, to, 0.45f) with { Y = float.Lerp(from.Y, to.Y, 0.72f) }, to);
        coin.PositionAlong(arc, Seconds).Ease(Easing.InOutSine).OnEnd(coin.Destroy);
    }
}

/// <summary>Six short strokes that flash briefly at the left of a counter when a coin hits it.</summary>
internal sealed class Strokes : Drawing
{
    private const int Count = 6;
    private const float Size = 90, Inner = 25, Outer = 38, Thickness = 4;
    private const double Seconds = 0.2;

    private Strokes() => CatchesInput = false;

    /// <param name="target">The counter that was hit. In right-to-left languages the strokes are mirrored together with it.</param>
    /// <param name="place">The world position of the hit.</param>
    public static void Put(Node target, Vector2 place)
    {
        var node = new Node("Strokes", target) { Size = new Vector2(Size), Scale = new Vector2(0.8f) };
        node.Add(new LayoutItem { Ignored = true });
        node.Position = place;
        var strokes = node.Add(new Strokes { Color = Tones.Honey });
        node.ScaleTo(1.15f, Seconds);
        strokes.AlphaTo(0, Seconds).Ease(Easing.InQuad).OnEnd(node.Destroy);
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = Color.WithAlpha(255),
            StrokeWidth = Thickness,
            StrokeCap = SKStrokeCap.Round,
            Style = SKPaintStyle.Stroke
        };
        for (int i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * (0.5f + (i + 0.5f) / Count));
            canvas.DrawLine(size.X / 2 + cos * Inner, size.Y / 2 - sin * Inner, size.X / 2 + cos * Outer, size.Y / 2 - sin * Outer, paint);
        }
    }
}
