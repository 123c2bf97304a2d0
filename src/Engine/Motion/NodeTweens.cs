namespace Twinsight.Engine;

/// <summary>Lets nodes move, grow and turn over time. Each method is named after the property that it changes.</summary>
/// <remarks>"To" goes to a value, whatever else happens; "By" adds to the value and to what others add meanwhile.</remarks>
public static class NodeTweens
{
    public static ValueTween<Vector2> OffsetTo(this Node node, Vector2 offset, double seconds) =>
        new(node, () => node.Offset, v => node.Offset = v, offset, seconds, Vector2.Lerp);

    public static ValueTween<float> OffsetXTo(this Node node, float x, double seconds) =>
        new(node, () => node.Offset.X, v => node.Offset = node.Offset with { X = v }, x, seconds, float.Lerp);

    public static ValueTween<float> OffsetYTo(this Node node, float y, double seconds) =>
        new(node, () => node.Offset.Y, v => node.Offset = node.Offset with { Y = v }, y, seconds, float.Lerp);

    /// <summary>Moves the node by a distance, in its parent's coordinates.</summary>
    public static Tween OffsetBy(this Node node, Vector2 distance, double seconds) =>
        AddTo(node, () => node.Offset, v => node.Offset = v, distance, seconds);

    public static ValueTween<Vector2> LocalPositionTo(this Node node, Vector2 place, double seconds) =>
        new(node, () => node.LocalPosition, v => node.LocalPosition = v, place, seconds, Vector2.Lerp);

    public static ValueTween<float> LocalPositionYTo(this Node node, float y, double seconds) =>
        new(node, () => node.LocalPosition.Y, v => node.LocalPosition = node.LocalPosition with { Y = v }, y, seconds, float.Lerp);

    /// <summary>Moves the node to a place of the world.</summary>
    public static ValueTween<Vector2> PositionTo(this Node node, Vector2 place, double seconds) =>
        new(node, () => node.Position, v => node.Position = v, place, seconds, Vector2.Lerp);

    public static ValueTween<float> PositionXTo(this Node node, float x, double seconds) =>
        new(node, () => node.Position.X, v => node.Position = node.Position with { X = v }, x, seconds, float.Lerp);

    /// <summary>Moves the node along a curve through places of the world, the first of which is where it begins.</summary>
    public static Tween PositionAlong(this Node node, CurvedPath path, double seconds) =>
        new ValueTween<float>(node, static () => 0, v => node.Position = path.At(v), 1, seconds, float.Lerp);

    public static ValueTween<Vector2> ScaleTo(this Node node, Vector2 scale, double seconds) =>
        new(node, () => node.Scale, v => node.Scale = v, scale, seconds, Vector2.Lerp);

    /// <summary>The same in both directions; a node that is turned around stays so.</summary>
    public static ValueTween<Vector2> ScaleTo(this Node node, float scale, double seconds) =>
        node.ScaleTo(new Vector2(MathF.CopySign(scale, node.Scale.X), scale), seconds);

    public static ValueTween<Vector2> SizeTo(this Node node, Vector2 size, double seconds) =>
        new(node, () => node.Size, v => node.Size = v, size, seconds, Vector2.Lerp);

    /// <summary>Turns the node to an angle the shorter way around.</summary>
    public static ValueTween<float> RotationTo(this Node node, float angle, double seconds) =>
        new(node, () => node.Rotation, v => node.Rotation = v, angle, seconds, Turn);

    /// <summary>Turns the node by an angle, several full turns included.</summary>
    public static Tween RotationBy(this Node node, float angle, double seconds) =>
        AddTo(node, () => new Vector2(node.Rotation, 0), v => node.Rotation = v.X, new Vector2(angle, 0), seconds);

    /// <summary>Shakes the node: it swings out to <paramref name="strength"/>, back and forth, and comes to rest where it was.</summary>
    /// <param name="vibrations">Swings a second; 0 for a single one out and back.</param>
    /// <param name="elasticity">How far it swings to the other side, 0 to 1.</param>
    public static Tween PunchOffset(this Node node, Vector2 strength, double seconds, int vibrations = 10, float elasticity = 1) =>
        AddTo(node, () => node.Offset, v => node.Offset = v, strength, seconds, new Punch(seconds, vibrations, elasticity));

    /// <inheritdoc cref="PunchOffset"/>
    public static Tween PunchScale(this Node node, Vector2 strength, double seconds, int vibrations = 10, float elasticity = 1) =>
        AddTo(node, () => node.Scale, v => node.Scale = v, strength, seconds, new Punch(seconds, vibrations, elasticity));

    /// <inheritdoc cref="PunchOffset"/>
    public static Tween PunchRotation(this Node node, float strength, double seconds, int vibrations = 10, float elasticity = 1) =>
        AddTo(node, () => new Vector2(node.Rotation, 0), v => node.Rotation = v.X, new Vector2(strength, 0), seconds,
            new Punch(seconds, vibrations, elasticity));

    /// <summary>Stops whatever changes the node or its components.</summary>
    public static void StopTweens(this Node node) => App.Current.Tweens.Stop(node);

    /// <summary>Between two angles the shorter way around, so that the last one is reached as it was given.</summary>
    private static float Turn(float from, float to, float part) => to - MathF.IEEERemainder(to - from, 360) * (1 - part);

    private static Tween AddTo(Node node, Func<Vector2> get, Action<Vector2> set, Vector2 amount, double seconds, Punch? punch = null)
    {
        Vector2 rest = default, seen = default;
        return punch == null
            ? new ValueTween<Vector2>(node, Begin, Change, amount, seconds, Vector2.Lerp)
            : new ValueTween<Vector2>(node, Begin, Change, amount, seconds, (_, to, part) => to * punch.At(part)).Ease(Easing.Linear);

        Vector2 Begin()
        {
            rest = seen = get();
            return Vector2.Zero;
        }

        // What is not as this tween left it was changed by somebody else, which is kept.
        void Change(Vector2 added)
        {
            rest += get() - seen;
            set(rest + added);
            seen = get();
        }
    }
}
