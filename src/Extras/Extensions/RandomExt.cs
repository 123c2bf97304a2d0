namespace Dunmere.Core.Utils.Ext;

/// <summary>Random numbers between two limits; the upper one is never reached.</summary>
public static class RandomExt
{
    public static float Next(this Random random, float min, float max) => min + random.NextSingle() * (max - min);

    /// <remarks>To be called by its full name: on a generator, the language's own method comes first.</remarks>
    public static int Next(Random random, int min, int max) => min + random.Next() % (max - min);
}
