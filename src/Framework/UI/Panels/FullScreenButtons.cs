namespace Twinsight.Framework.UI.Panels;

/// <summary>
/// Shows buttons for leaving full screen mode and for quitting. They appear when the pointer touches the
/// upper edge of the screen, and for some seconds after switching to full screen, so that players know them.
/// </summary>
public sealed class FullScreenButtons : Component
{
    // Above the device's pages and the images that fade over them.
    private const int DrawOrder = 1200;

    // Side leaves room for the back button in the corner of a screen. Scale and Top keep the buttons above all others, such as the arrows of the
    // calendar, which are at a different place on each shape of screen. The middle is taken by the screen's title.
    private const float TriggerDistance = 3, KeepDistance = 90, Gap = 10, Top = 4, Side = 88, Scale = 0.8f;

    private const double FirstShowSeconds = 4, Seconds = 0.2;
    private const string SeenKey = "window_bar_seen";

    private Node? _bar;
    private bool _isFull, _isSeen;
    private double _visibleUntil;

    public static void Install()
    {
        var bar = PersistentNode.CreateWith<FullScreenButtons>("Window bar");
        bar.Node.Order = DrawOrder;
        // If the program starts in full screen mode, the player has already seen the buttons when switching to it.
        bar._isFull = App.Current.Device.IsFullScreen && App.Current.Preferences.GetInt(SeenKey) != 0;
    }

    protected override void OnUpdate()
    {
        var app = App.Current;
        bool isFull = app.Device.IsFullScreen;
        if (isFull && !_isFull)
        {
            _visibleUntil = app.Clock.RealNow + FirstShowSeconds;
            app.Preferences.SetInt(SeenKey, 1);
        }
        _isFull = isFull;
        if (isFull || _isSeen) Show(isFull && (app.Clock.RealNow < _visibleUntil || IsPointed(app)));
    }

    /// <summary>Whether the pointer is at the upper edge, or still near the buttons while they are visible.</summary>
    private bool IsPointed(App app)
    {
        float scale = _bar?.Parent is { Height: > 0 } canvas ? app.Screen.Size.Y / canvas.Height : 1;
        return app.Screen.Size.Y - app.Input.First.Position.Y <= (_isSeen ? KeepDistance : TriggerDistance) * scale;
    }

    private void Show(bool isSeen)
    {
        if (isSeen == _isSeen) return;
        _isSeen = isSeen;
        var bar = _bar ??= Build();
        var group = bar.GetOrAdd<Group>();
        App.Current.Tweens.Stop(group);
        bar.Active = true;
        group.CatchesInput = isSeen;
        group.AlphaTo(isSeen ? 1 : 0, Seconds).InRealTime().OnEnd(() => bar.Active = _isSeen);
    }

    private Node Build()
    {
        var bar = new Node("Buttons", PanelLayer.CreateMirroredContent(PanelLayer.Canvas("Canvas", Node)));
        (bar.Anchor, bar.Pivot, bar.Offset, bar.Scale) = (new Vector2(0, 1), new Vector2(0, 1), new Vector2(Side, -Top), new Vector2(Scale));
        bar.Add(new Group { Alpha = 0 });
        bar.AsRow(Gap);
        Put("window", PanelTexts.LeaveFullScreen, static () => App.Current.Device.LeaveFullScreen());
        Put("close", PanelTexts.Quit, static () => App.Current.Quit());
        return bar;

        void Put(string icon, string words, Action action)
        {
            var button = Buttons.Round(bar, icon);
            Tooltip.Put(button.Node, words, isBelow: true);
            button.Subscribe(action);
            // Keyboard users can press Escape instead.
            button.Button.IsPointerOnly = true;
        }
    }
}
