namespace Quorvane.Extensions;

/// <summary>Compares points of a plane that were reckoned.</summary>
public static class LumenEngineVector2Ext
{
    public static bool EqualsXY(this Vector2 vector, Vector2 targetVector, float epsilon) =>
        vector.EqualsX(targetVector, epsilon) && vector.EqualsY(targetVector, epsilon);

    public static bool EqualsX(this Vector2 vector, Vector2 targetVector, float epsilon) => Math.Abs(vector.X - targetVector.X) < epsilon;

    public static bool EqualsY(this Vector2 vector, Vector2 targetVector, float epsilon) => Math.Abs(vector.Y - targetVector.Y) < epsilon;
}
