namespace Twinsight.Tests;

/// <summary>A running app with an empty screen for interface elements, measured in pixels. It records clicks by their sound.</summary>
public sealed class ElementStage : IDisposable
{
    private readonly ErrorCheck _errors = new();

    public ElementStage(bool isPhone = false)
    {
        var size = isPhone ? new Vector2(375, 667) : new Vector2(1024, 768);
        Game = new Headless(size);
        if (isPhone) ScreenUtils.DotsPerInch = 200;
        new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());
        Screen = new Node("Screen");
        Screen.Add(new Canvas { ReferenceSize = size });
        ClickSound.PlayAction = () => RecordedEvents.Add("click");
    }

    public Headless Game { get; }

    public Node Screen { get; }

    /// <summary>The recorded events in order, such as "click".</summary>
    public List<string> RecordedEvents { get; } = [];

    public void Dispose()
    {
        ClickSound.PlayAction = null;
        Game.Dispose();
        _errors.Dispose();
    }
}
