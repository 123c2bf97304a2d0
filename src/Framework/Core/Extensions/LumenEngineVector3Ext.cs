namespace Quorvane.Extensions;

/// <summary>Compares points in space that were reckoned.</summary>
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
