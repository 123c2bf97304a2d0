namespace Twinsight.Framework.UI.Kit;

/// <summary>Moves the last difference found once around the middle of the screen before it lands on its star.</summary>
public sealed class FinalFlyParticleSystemBehaviour : Component
{
    public float Duration { get; init; } = 1.2f;

    /// <summary>Starts the flight. Stopping the returned tween interrupts it.</summary>
    /// <param name="endPos">The position of the star on the screen.</param>
    public Tween StartFlyAnimation(Vector2 endPos, Action? onComplete)
    {
        Vector2 middle = App.Current.Screen.Size / 2, start = Node.Position - middle;
        float a = Math.Min(middle.X, middle.Y) / 2, g = MathF.Sqrt(a * a / 2);
        var path = new CurvedPath(
            middle + start,
            At(-MathF.Abs(start.X) / 2, a + start.Y / 4),
            At(0, a), At(g, g), At(a, 0), At(g, -g), At(0, -a), At(-g, -g), At(-a, 0), At(-g, g),
            At(0, 1.75f * a),
            endPos);
        var flight = Node.PositionAlong(path, Duration).Ease(Easing.InOutQuad);
        return onComplete == null ? flight : flight.OnEnd(onComplete);

        Vector2 At(float x, float y) => middle + new Vector2(x, y);
    }
}
