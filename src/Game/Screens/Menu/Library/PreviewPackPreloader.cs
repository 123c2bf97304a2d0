namespace Twinsight.Game;

/// <summary>Downloads the packages with the levels' small pictures in advance, one after the other, while no level is being downloaded.</summary>
public sealed class PreviewPackPreloader(PreviewPackLoader loader, PreviewPackManager previews, PreloadController preloader)
{
    private const double StartDelay = 3, MinPause = 0.5;

    // The server may have to paint the pictures first, so it gets three times as long for other work.
    private const double PauseFactor = 3;

    // A single package may be missing. After a second failure the server is probably unreachable.
    private const int MaxFailures = 2;

    private bool _isRunning;

    /// <summary>Starts to download the missing packages. Every menu with pictures calls this; the downloads continue during the next levels.</summary>
    public void Start()
    {
        if (_isRunning) return;
        _isRunning = true;
        App.Current.Routines.Run(FetchAll());
    }

    private IEnumerator<Wait> FetchAll()
    {
        yield return Wait.RealSeconds(StartDelay);
        var missing = new List<(string Name, bool Color)>();
        foreach (bool color in new[] { false, true })
            foreach (string pack in previews.GetNearPacks(color))
                if (!loader.Has(PreviewPackLoader.UidOf(pack, color))) missing.Add((pack, color));

        int failures = 0;
        foreach (var (name, color) in missing)
        {
            while (preloader.GetActualTaskCount() > 0) yield return Wait.RealSeconds(MinPause);
            if (!ApplicationUtils.IsInternetConnection || failures == MaxFailures) break;
            var uid = PreviewPackLoader.UidOf(name, color);
            double begin = App.Current.Clock.RealNow;
            previews.LoadPack(name, color);
            yield return Wait.Until(() => !loader.IsLoading(uid));
            if (!loader.Has(uid)) failures++;
            yield return Wait.RealSeconds(Math.Max(MinPause, PauseFactor * (App.Current.Clock.RealNow - begin)));
        }
        _isRunning = false;
    }
}
