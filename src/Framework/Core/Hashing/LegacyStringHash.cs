namespace Twinsight.Framework.Core;

/// <summary>
/// The 32-bit hash of a text that saved files depend on. Unlike <see cref="string.GetHashCode()"/> it is the
/// same in every run and on every machine, so it must never change.
/// </summary>
public static class LegacyStringHash
{
    /// <summary>The hash of the text up to its first zero character.</summary>
    public static int Compute(string text)
    {
        uint even = 5381;
        uint odd = 5381;
        for (int i = 0; i < text.Length && text[i] != 0; i++)
        {
            if (i % 2 == 0)
                even = (even * 33) ^ text[i];
            else
                odd = (odd * 33) ^ text[i];
        }
        return unchecked((int)(even + odd * 1566083941));
    }
}
