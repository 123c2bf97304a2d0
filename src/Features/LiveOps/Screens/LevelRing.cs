namespace Twinsight.LiveOps;

/// <summary>Shows on a ring how much of a level is done. It closes only with the last find.</summary>
internal static class LevelRing
{
    private const float MostOfOpenRing = 0.975f, Tolerance = 1e-4f;

    public static void ShowLevel(this RoundedProgressBar ring, float progress) =>
        ring.SetProgressValue(progress < 1 - Tolerance ? Math.Min(progress, MostOfOpenRing) : 1);
}
