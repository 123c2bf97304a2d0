namespace Twinsight.Game;

/// <summary>
/// Fetches the packages with the levels' small pictures before the player leafs that
/// far: one after another, and only while no level is on its way.
/// </summary>
public sealed class PreviewPackPreloader(PreviewPackLoader loader, PreviewPackManager previews, PreloadController levels)
{
    private const double FirstAfter = 3, LeastPause = 0.5;

    // A server that has to paint the pictures first is given three times as long to do other things.
    private const double PauseShare = 3;

    // One package may be missing; after the second there is more likely no way to the server.
    private const int MostFailures = 2;

    private bool _isRunning;

    /// <summary>To be called by every menu that shows the pictures; what is still missing then comes by and by, also during the next levels.</summary>
    public void Begin()
    {
        if (_isRunning) return;
        _isRunning = true;
        App.Current.Routines.Run(FetchAll());
    }

    private IEnumerator<Wait> FetchAll()
    {
        yield return Wait.RealSeconds(FirstAfter);
        var missing = new List<(string Name, bool Color)>();
        foreach (bool color in new[] { false, true })
            foreach (string pack in previews.GetNearPacks(color))
                if (!loader.Has(PreviewPackLoader.UidOf(pack, color))) missing.Add((pack, color));

        int failures = 0;
        foreach (var (name, color) in missing)
        {
            while (levels.GetActualTaskCount() > 0) yield return Wait.RealSeconds(LeastPause);
            if (!ApplicationUtils.IsInternetConnection || failures == MostFailures) break;
            var uid = PreviewPackLoader.UidOf(name, color);
            double begin = App.Current.Clock.RealNow;
            previews.LoadPack(name, color);
            yield return Wait.Until(() => !loader.IsLoading(uid));
            if (!loader.Has(uid)) failures++;
            yield return Wait.RealSeconds(Math.Max(LeastPause, PauseShare * (App.Current.Clock.RealNow - begin)));
        }
        _isRunning = false;
    }
}
