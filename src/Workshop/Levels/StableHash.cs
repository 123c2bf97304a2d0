namespace Twinsight.Workshop.Levels;

/// <summary>Pseudo-random numbers that are the same on every machine: each bit of the result depends on every bit of the input.</summary>
internal static class StableHash
{
    public static uint Text(string text) => Number(text.Aggregate(2166136261, static (hash, letter) => (hash ^ letter) * 16777619));

    public static uint Number(uint number)
    {
        number = (number ^ (number >> 16)) * 0x7feb352d;
        number = (number ^ (number >> 15)) * 0x846ca68b;
        return number ^ (number >> 16);
    }
}
