namespace Twinsight.Framework.Core;

/// <summary>Numbers animations so that no two share an id.</summary>
public static class UniqueAnimationId
{
    private static ulong _last;

    public static ulong Get() => ++_last;
}
