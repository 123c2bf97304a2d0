namespace Twinsight.Engine;

/// <summary>The named layers of nodes, as bits that cameras and hit tests can combine.</summary>
public static class RenderLayers
{
    public const string Default = "Default";
    public const uint All = uint.MaxValue;

    private static readonly List<string> Names = [Default];

    /// <summary>Returns the bits of several layers.</summary>
    public static uint Mask(params ReadOnlySpan<string> names)
    {
        uint mask = 0;
        foreach (var name in names) mask |= Bit(name);
        return mask;
    }

    internal static uint Bit(string name)
    {
        int index = Names.IndexOf(name);
        if (index < 0)
        {
            if (Names.Count == 32) throw new InvalidOperationException($"The layer '{name}' can't be added: there are already 32, which is the limit.");
            index = Names.Count;
            Names.Add(name);
        }
        return 1u << index;
    }
}
