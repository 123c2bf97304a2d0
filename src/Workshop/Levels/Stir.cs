namespace Twinsight.Workshop.Levels;

/// <summary>Chance that falls the same way on every machine: each bit of a result depends on each bit of what was stirred.</summary>
internal static class Stir
{
    public static uint Text(string text) => Number(text.Aggregate(2166136261, static (hash, letter) => (hash ^ letter) * 16777619));

    public static uint Number(uint number)
    {
        number = (number ^ (number >> 16)) * 0x7feb352d;
        number = (number ^ (number >> 15)) * 0x846ca68b;
        return number ^ (number >> 16);
    }
}
