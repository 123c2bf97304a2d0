namespace Twinsight.Framework.Core;

/// <summary>Numbers animations so that no two share an id.</summary>
public static class UniqueAnimationId
{
    private static ulong s_id;

    public static ulong Get() => ++s_id;
}
