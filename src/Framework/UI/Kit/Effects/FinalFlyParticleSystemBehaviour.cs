namespace Twinsight.Framework.UI.Kit;

/// <summary>Lets the last found difference circle once around the middle of the screen before it lands on its star.</summary>
public sealed class FinalFlyParticleSystemBehaviour : Component
{
    public float Duration { get; init; } = 1.2f;

    /// <summary>Begins the flight; stopping the tween ends it on the way.</summary>
    /// <param name="endPos">The star's place in the world.</param>
    public Tween StartFlyAnimation(Vector2 endPos, Action? onComplete)
    {
        var camera = Camera.Main ?? throw new InvalidOperationException("No camera draws on the screen, so nothing can fly across it.");
        float a = camera.ViewToWorld(new Vector2(0.75f, 0)).X - camera.ViewToWorld(new Vector2(0.5f, 0)).X, g = MathF.Sqrt(a * a / 2);
        var start = Node.Position;
        var path = new CurvedPath(
            start,
            new(-MathF.Abs(start.X) / 2, a + start.Y / 4),
            new(0, a), new(g, g), new(a, 0), new(g, -g), new(0, -a), new(-g, -g), new(-a, 0), new(-g, g),
            new(0, 1.75f * a),
            endPos);
        var flight = Node.PositionAlong(path, Duration).Ease(Easing.InOutQuad);
        return onComplete == null ? flight : flight.OnEnd(onComplete);
    }
}
