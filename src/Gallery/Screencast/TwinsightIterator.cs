namespace Twinsight.Gallery.Screencast;

/// <summary>Opens every window and popup of the game for one device and theme, by means of the gallery's pages, and runs their steps.</summary>
/// <param name="screen">The size of the screenshots in pixels.</param>
public sealed class TwinsightIterator(DeviceForm device, bool isDark, Vector2 screen, IReadOnlyList<GalleryPage> pages)
{
    private Node? _open;
    private Wait _rest;
    private PageSteps _steps = new();

    /// <summary>The device and theme, such as "phone dark"; it is appended to the name of every screenshot.</summary>
    public string Form { get; } = $"{device} {(isDark ? "dark" : "light")}".ToLowerInvariant();

    /// <param name="finished">Called after the last screenshot in each language.</param>
    public IterationDescription Describe(Action finished) => new()
    {
        Name = $"{{0}}, {Form}",
        OnStart = PrepareDevice,
        List = Screens(),
        ActivateObject = stop => ((Stop)stop).Open(),
        GetScreenName = stop => ((Stop)stop).Name,
        OnFinish = () =>
        {
            Close();
            finished();
            return Wait.NextFrame;
        },
    };

    private Wait PrepareDevice()
    {
        App.Current.Screen.Resize(screen, 1);
        UseTheme(isDark);
        ChosenDevice.Use(device);
        return Wait.NextFrame;
    }

    private IEnumerable<object> Screens()
    {
        foreach (var page in pages)
        {
            yield return new Stop(page.Name, () => Open(page));
            // The page has been built by now and has added its steps.
            while (_steps.Next is { } step)
            {
                if (_steps.IsNextCheck) _steps.Take();
                else yield return new Stop($"{page.Name} {step}", Take);
            }
        }
    }

    private Wait Open(GalleryPage page)
    {
        Close();
        _steps = new PageSteps();
        _open = GalleryScreen.ShowOnly(page, _steps);
        return _rest = Wait.Seconds(page.Rest);
    }

    private Wait Take()
    {
        _steps.Take();
        return _rest;
    }

    private void Close()
    {
        _open?.DestroyNow();
        _open = null;
    }

    private sealed record Stop(string Name, Func<Wait> Open);
}
