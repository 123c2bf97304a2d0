/*
 * Puts a temporary node over the picture; one sequence drives its light and its stars, then
 * destroys the node with both.
 */
namespace Twinsight.Game.Pictavo;

/// <summary>A soft flash over a finished picture, with twinkling stars.</summary>
internal static class RewardAnimationFlashFX
{
    private const int InFront = 1000;
    private const float Brightness = 0.2f;
    private const double Delay = 0.8, Duration = 1;

    public static void Play(GameView table)
    {
        var size = table.Mask.Node.Size;
        var node = new Node("Flash", table.Picture) { Order = InFront, Size = size };
        // Starts transparent, so that nothing shows before the delay ends.
        var light = node.Add(new Plate { Radius = table.Mask.Radius, Color = SKColors.White.WithAlpha(0), CatchesInput = false });
        var stars = new Node("Stars", node).Add(new Particles(new ParticleEffect
        {
            MaxCount = 60,
            Rate = 16,
            Seconds = 3,
            Life = new RandomRange(0.6f, 1.2f),
            Shapes = [(ParticleShape.Spark, 110), (ParticleShape.Spark, 60)],
            Fade = (0.4f, 0.6f),
            Colors = [SKColors.White, Tones.HoneyLight],
        }) { StartsByItself = false, Area = size * 0.92f });
        // The light peaks at 1.8 s and is gone at 2.8 s. The interval keeps the node until 5.8 s,
        // since stars emitted until 3.8 s live up to 1.2 s longer.
        new Sequence(node)
            .Call(Delay, stars.Play)
            .Insert(Delay, light.AlphaTo(Brightness, Duration))
            .Append(light.AlphaTo(0, Duration))
            .Interval(3)
            .OnEnd(node.Destroy);
    }
}
