namespace Twinsight.Engine;

/// <summary>Creates tweens that move, scale and rotate nodes. Each method is named after the property that it changes.</summary>
/// <remarks>Methods with "To" change to a fixed value. Methods with "By" add to the value and keep changes that other code makes meanwhile.</remarks>
public static class NodeTweens
{
    public static ValueTween<Vector2> OffsetTo(this Node node, Vector2 offset, double seconds) =>
        new(node, () => node.Offset, v => node.Offset = v, offset, seconds, Vector2.Lerp);

    public static ValueTween<float> OffsetXTo(this Node node, float x, double seconds) =>
        new(node, () => node.Offset.X, v => node.Offset = node.Offset with { X = v }, x, seconds, float.Lerp);

    public static ValueTween<float> OffsetYTo(this Node node, float y, double seconds) =>
        new(node, () => node.Offset.Y, v => node.Offset = node.Offset with { Y = v }, y, seconds, float.Lerp);

    /// <summary>Moves the node by a distance in its parent's coordinates.</summary>
    public static Tween OffsetBy(this Node node, Vector2 distance, double seconds) =>
        AddTo(node, () => node.Offset, v => node.Offset = v, distance, seconds);

    public static ValueTween<Vector2> LocalPositionTo(this Node node, Vector2 place, double seconds) =>
        new(node, () => node.LocalPosition, v => node.LocalPosition = v, place, seconds, Vector2.Lerp);

    public static ValueTween<float> LocalPositionYTo(this Node node, float y, double seconds) =>
        new(node, () => node.LocalPosition.Y, v => node.LocalPosition = node.LocalPosition with { Y = v }, y, seconds, float.Lerp);

    /// <summary>Moves the node to a position in the world.</summary>
    public static ValueTween<Vector2> PositionTo(this Node node, Vector2 place, double seconds) =>
        new(node, () => node.Position, v => node.Position = v, place, seconds, Vector2.Lerp);

    public static ValueTween<float> PositionXTo(this Node node, float x, double seconds) =>
        new(node, () => node.Position.X, v => node.Position = node.Position with { X = v }, x, seconds, float.Lerp);

    /// <summary>Moves the node along a path in world coordinates, starting at its first point.</summary>
    public static Tween PositionAlong(this Node node, CurvedPath path, double seconds) =>
        new ValueTween<float>(node, static () => 0, v => node.Position = path.At(v), 1, seconds, float.Lerp);

    public static ValueTween<Vector2> ScaleTo(this Node node, Vector2 scale, double seconds) =>
        new(node, () => node.Scale, v => node.Scale = v, scale, seconds, Vector2.Lerp);

    /// <summary>Scales the node equally in both directions; a mirrored node stays mirrored.</summary>
    public static ValueTween<Vector2> ScaleTo(this Node node, float scale, double seconds) =>
        node.ScaleTo(new Vector2(MathF.CopySign(scale, node.Scale.X), scale), seconds);

    public static ValueTween<Vector2> SizeTo(this Node node, Vector2 size, double seconds) =>
        new(node, () => node.Size, v => node.Size = v, size, seconds, Vector2.Lerp);

    /// <summary>Rotates the node to an angle, in the shorter direction.</summary>
    public static ValueTween<float> RotationTo(this Node node, float angle, double seconds) =>
        new(node, () => node.Rotation, v => node.Rotation = v, angle, seconds, InterpolateAngle);

    /// <summary>Rotates the node by an angle, which may be more than a full turn.</summary>
    public static Tween RotationBy(this Node node, float angle, double seconds) =>
        AddTo(node, () => new Vector2(node.Rotation, 0), v => node.Rotation = v.X, new Vector2(angle, 0), seconds);

    /// <summary>Shakes the node: it moves out by <paramref name="strength"/>, swings back and forth, and ends where it started.</summary>
    /// <param name="vibrations">The number of swings per second; 0 for a single one.</param>
    /// <param name="elasticity">How far the node swings to the opposite side, 0 to 1.</param>
    public static Tween PunchOffset(this Node node, Vector2 strength, double seconds, int vibrations = 10, float elasticity = 1) =>
        AddTo(node, () => node.Offset, v => node.Offset = v, strength, seconds, new Punch(seconds, vibrations, elasticity));

    /// <inheritdoc cref="PunchOffset"/>
    public static Tween PunchScale(this Node node, Vector2 strength, double seconds, int vibrations = 10, float elasticity = 1) =>
        AddTo(node, () => node.Scale, v => node.Scale = v, strength, seconds, new Punch(seconds, vibrations, elasticity));

    /// <inheritdoc cref="PunchOffset"/>
    public static Tween PunchRotation(this Node node, float strength, double seconds, int vibrations = 10, float elasticity = 1) =>
        AddTo(node, () => new Vector2(node.Rotation, 0), v => node.Rotation = v.X, new Vector2(strength, 0), seconds,
            new Punch(seconds, vibrations, elasticity));

    /// <summary>Stops all tweens of the node and its components.</summary>
    public static void StopTweens(this Node node) => App.Current.Tweens.Stop(node);

    /// <summary>Interpolates between two angles in the shorter direction and ends exactly at the second one.</summary>
    private static float InterpolateAngle(float from, float to, float part) => to - MathF.IEEERemainder(to - from, 360) * (1 - part);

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

        // Any difference from the value that this tween set last was made by other code, so keep it.
        void Change(Vector2 added)
        {
            rest += get() - seen;
            set(rest + added);
            seen = get();
        }
    }
}
