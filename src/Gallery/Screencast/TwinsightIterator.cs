namespace Twinsight.Gallery.Screencast;

/// <summary>
/// Leads through every window and popup of the game, in one form of them: the gallery's
/// pages that players see like that, with what can be tried there.
/// </summary>
/// <param name="screen">The size of the pictures.</param>
public sealed class TwinsightIterator(DeviceForm device, bool isDark, Vector2 screen, IReadOnlyList<GalleryPage> pages)
{
    private Node? _open;
    private Wait _rest;
    private PageSteps _steps = new();

    /// <summary>Such as "phone dark"; every picture's name ends with it.</summary>
    public string Form { get; } = $"{device} {(isDark ? "dark" : "light")}".ToLowerInvariant();

    /// <param name="finished">Called after the last picture in each language.</param>
    public IterationDescription Describe(Action finished) => new()
    {
        Name = $"{{0}}, {Form}",
        OnStart = Begin,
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

    private Wait Begin()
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
            // By now the page is there, and has told its steps.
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
