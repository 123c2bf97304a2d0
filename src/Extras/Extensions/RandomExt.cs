namespace Dunmere.Core.Utils.Ext;

/// <summary>Random numbers in a range that excludes its upper limit.</summary>
public static class RandomExt
{
    public static float Next(this Random random, float min, float max) => min + random.NextSingle() * (max - min);

    /// <remarks>Call this as a static method: on a <see cref="Random"/> object, the built-in method of the same name would be called.</remarks>
    public static int Next(Random random, int min, int max) => min + random.Next() % (max - min);
}
