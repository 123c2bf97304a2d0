namespace Quorvane.Extensions;

/// <summary>Changes and prints floating-point colours, whose channels range from 0 to 1.</summary>
public static class LumenEngineColorExt
{
    public static SKColorF SetR(this SKColorF color, float value) => new(value, color.Green, color.Blue, color.Alpha);

    public static SKColorF SetG(this SKColorF color, float value) => new(color.Red, value, color.Blue, color.Alpha);

    public static SKColorF SetB(this SKColorF color, float value) => new(color.Red, color.Green, value, color.Alpha);

    public static SKColorF SetA(this SKColorF color, float value) => new(color.Red, color.Green, color.Blue, value);

    /// <summary>Returns the other colour with this colour's alpha.</summary>
    public static SKColorF SetRGB(this SKColorF color, SKColorF other) => other.SetA(color.Alpha);

    public static SKColorF MultiplayRGB(this SKColorF color, float coef) =>
        new(color.Red * coef, color.Green * coef, color.Blue * coef, color.Alpha);

    public static string ToStringHexRGBA(this SKColorF color) => color.ToStringHexRGB() + Hex(color.Alpha);

    /// <summary>Returns "#RRGGBB" with two hex digits per channel; a channel above 1 may take more.</summary>
    public static string ToStringHexRGB(this SKColorF color) => $"#{Hex(color.Red)}{Hex(color.Green)}{Hex(color.Blue)}";

    private static string Hex(float channel) => ((int)MathF.Round(channel * 255)).ToString("X2");
}

/// <summary>Compares 2D points with a tolerance.</summary>
public static class LumenEngineVector2Ext
{
    public static bool EqualsXY(this Vector2 vector, Vector2 targetVector, float epsilon) =>
        vector.EqualsX(targetVector, epsilon) && vector.EqualsY(targetVector, epsilon);

    public static bool EqualsX(this Vector2 vector, Vector2 targetVector, float epsilon) => Math.Abs(vector.X - targetVector.X) < epsilon;

    public static bool EqualsY(this Vector2 vector, Vector2 targetVector, float epsilon) => Math.Abs(vector.Y - targetVector.Y) < epsilon;
}

/// <summary>Compares 3D points with a tolerance.</summary>
public static class LumenEngineVector3Ext
{
    public static bool EqualsXYZ(this Vector3 vector, Vector3 targetVector, float epsilon) =>
        vector.EqualsXY(targetVector, epsilon) && vector.EqualsZ(targetVector, epsilon);

    public static bool EqualsXY(this Vector3 vector, Vector3 targetVector, float epsilon) =>
        vector.EqualsX(targetVector, epsilon) && vector.EqualsY(targetVector, epsilon);

    public static bool EqualsX(this Vector3 vector, Vector3 targetVector, float epsilon) => Math.Abs(vector.X - targetVector.X) < epsilon;

    public static bool EqualsY(this Vector3 vector, Vector3 targetVector, float epsilon) => Math.Abs(vector.Y - targetVector.Y) < epsilon;

    public static bool EqualsZ(this Vector3 vector, Vector3 targetVector, float epsilon) => Math.Abs(vector.Z - targetVector.Z) < epsilon;
}

/// <summary>Changes single coordinates of a node's world position or scale.</summary>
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

/// <summary>Removes downloaded pictures from images.</summary>
public static class LumenEngineImageExt
{
    /// <summary>Releases the image's picture and leaves the image without one.</summary>
    public static void DestroySprite(this Image? image)
    {
        if (image == null) return;
        image.Picture.DestroyWithTexture();
        image.Picture = null;
    }
}

/// <summary>Releases pictures that were made from downloaded files.</summary>
public static class LumenEngineSpriteExt
{
    public static void DestroyWithTexture(this Picture? sprite) => (sprite as IDisposable)?.Dispose();
}

/// <summary>Tests whether boxes overlap, and how far one can move towards another.</summary>
public static class LumenEngineBoxExt
{
    // The distance to keep between two boxes when one moves towards the other.
    private const float Gap = 0.0085f;

    public static bool ContainsXY(this Box bounds1, Vector2 point) => bounds1.Contains(point);

    /// <summary>Whether two boxes overlap or touch.</summary>
    public static bool IntersectsXY(this Box bounds1, Box bounds2) =>
        bounds1.Left <= bounds2.Right && bounds1.Right >= bounds2.Left && bounds1.Bottom <= bounds2.Top && bounds1.Top >= bounds2.Bottom;

    public static bool IntersectsXY(this Box bounds1, Box bounds2, Vector2 addPosition) =>
        bounds1.IntersectsXY(new Box(bounds2.Min + addPosition, bounds2.Size));

    /// <summary>
    /// Returns how far the second box may move right, left, up or down until it reaches the first. Zero for other directions, or if
    /// <paramref name="addPosition"/> is too short to reach it.
    /// </summary>
    public static Vector2 AllowableDistanceXY(this Box bounds1, Box bounds2, Vector2 addPosition, Vector2 direction)
    {
        bool Is(Vector2 other) => Vector2.DistanceSquared(direction, other) < 1e-10f;

        if (Is(Vector2.UnitX) && bounds1.Left <= addPosition.X + bounds2.Right) return new Vector2(bounds1.Left - Gap - bounds2.Right, 0);
        if (Is(-Vector2.UnitX) && bounds1.Right >= addPosition.X + bounds2.Left) return new Vector2(bounds1.Right + Gap - bounds2.Left, 0);
        if (Is(Vector2.UnitY) && bounds1.Bottom <= addPosition.Y + bounds2.Top) return new Vector2(0, bounds1.Bottom - Gap - bounds2.Top);
        if (Is(-Vector2.UnitY) && bounds1.Top >= addPosition.Y + bounds2.Bottom) return new Vector2(0, bounds1.Top + Gap - bounds2.Bottom);
        return Vector2.Zero;
    }
}
