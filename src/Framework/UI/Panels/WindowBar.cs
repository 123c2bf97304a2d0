namespace Twinsight.Framework.UI.Panels;

/// <summary>
/// Gives a program that fills the screen the buttons that its window would have. They come where the pointer touches the upper edge,
/// and are there for a moment when the window has gone, so that everybody knows of them.
/// </summary>
public sealed class WindowBar : Component
{
    // Above the device's pages, and above what fades over them.
    private const int Above = 1200;

    // The first corner has a button of the screen's, and the middle its title.
    private const float Touch = 3, Near = 90, Gap = 10, Top = 20, Side = 88;

    private const double Greeting = 4, Seconds = 0.2;
    private const string SeenKey = "window_bar_seen";

    private Node? _bar;
    private bool _isFull, _isSeen;
    private double _until;

    public static void Install()
    {
        var bar = LastingNode.With<WindowBar>("Window bar");
        bar.Node.Order = Above;
        // Whoever finds the program in full screen again has been greeted when he chose that.
        bar._isFull = App.Current.Device.IsFullScreen && App.Current.Preferences.GetInt(SeenKey) != 0;
    }

    protected override void OnUpdate()
    {
        var app = App.Current;
        bool isFull = app.Device.IsFullScreen;
        if (isFull && !_isFull)
        {
            _until = app.Clock.RealNow + Greeting;
            app.Preferences.SetInt(SeenKey, 1);
        }
        _isFull = isFull;
        if (isFull || _isSeen) Show(isFull && (app.Clock.RealNow < _until || IsPointed(app)));
    }

    /// <summary>Whether the pointer is at the upper edge, or still near the buttons that came for that.</summary>
    private bool IsPointed(App app)
    {
        float scale = _bar?.Parent is { Height: > 0 } canvas ? app.Screen.Size.Y / canvas.Height : 1;
        return app.Screen.Size.Y - app.Input.First.Position.Y <= (_isSeen ? Near : Touch) * scale;
    }

    private void Show(bool isSeen)
    {
        if (isSeen == _isSeen) return;
        _isSeen = isSeen;
        var bar = _bar ??= Build();
        var group = bar.Need<Group>();
        App.Current.Tweens.Stop(group);
        bar.Active = true;
        group.CatchesInput = isSeen;
        group.AlphaTo(isSeen ? 1 : 0, Seconds).InRealTime().OnEnd(() => bar.Active = _isSeen);
    }

    private Node Build()
    {
        var bar = new Node("Buttons", PanelLayer.MirroredContent(PanelLayer.Canvas("Canvas", Node)));
        (bar.Anchor, bar.Pivot, bar.Offset) = (new Vector2(0, 1), new Vector2(0, 1), new Vector2(Side, -Top));
        bar.Add(new Group { Alpha = 0 });
        bar.AsRow(Gap);
        Put("window", PanelTexts.LeaveFullScreen, static () => App.Current.Device.LeaveFullScreen());
        Put("close", PanelTexts.Quit, static () => App.Current.Quit());
        return bar;

        void Put(string icon, string words, Action action)
        {
            var button = Buttons.Round(bar, icon);
            HoverTip.Put(button.Node, words, isBelow: true);
            button.Subscribe(action);
            // Who goes by key has Escape.
            button.Button.IsForPointers = true;
        }
    }
}
