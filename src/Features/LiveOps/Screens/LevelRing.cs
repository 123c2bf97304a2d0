namespace Twinsight.LiveOps;

/// <summary>Shows the progress of a level on a ring, which closes only when the level is completed.</summary>
internal static class LevelRing
{
    private const float MaxOpenPart = 0.975f, Tolerance = 1e-4f;

    public static void ShowLevel(this RoundedProgressBar ring, float progress) =>
        ring.SetProgressValue(progress < 1 - Tolerance ? Math.Min(progress, MaxOpenPart) : 1);
}
