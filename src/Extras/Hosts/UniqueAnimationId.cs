namespace Twinsight.Framework.Core;

/// <summary>Creates unique ids for animations.</summary>
public static class UniqueAnimationId
{
    private static ulong _last;

    public static ulong Get() => ++_last;
}
