namespace Quorvane.Extensions;

/// <summary>Changes one coordinate of where a node is in the world, or of its scale.</summary>
public static class LumenEngineTransformExt
{
    public static void SetPositionX(this Node transform, float value) => transform.Position = transform.Position with { X = value };

    public static void SetPositionY(this Node transform, float value) => transform.Position = transform.Position with { Y = value };

    public static void SetPositionZ(this Node transform, float value) => transform.Z += value - transform.Depth;

    public static void AddPositionX(this Node transform, float value) => transform.Position += new Vector2(value, 0);

    public static void AddPositionY(this Node transform, float value) => transform.Position += new Vector2(0, value);

    public static void AddPositionZ(this Node transform, float value) => transform.Z += value;

    public static void SetScaleX(this Node transform, float value) => transform.Scale = transform.Scale with { X = value };

    public static void SetScaleY(this Node transform, float value) => transform.Scale = transform.Scale with { Y = value };

    public static void FlipX(this Node transform) => transform.Scale *= new Vector2(-1, 1);

    public static void FlipY(this Node transform) => transform.Scale *= new Vector2(1, -1);
}
