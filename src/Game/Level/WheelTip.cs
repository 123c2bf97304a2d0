namespace Twinsight.Game;

/// <summary>Tells once that the wheel enlarges a picture: in the third level, or earlier to whoever finds nothing for long.</summary>
/// <remarks>Whoever has turned it knows. The first level shows it too, but there is so much that is new.</remarks>
public sealed class WheelTip(GameImagesController images)
{
    private const string KnownKey = "wheel_known";
    private const double First = 4, Patience = 30, Stay = 7, FadeSeconds = 0.4;
    private const float Height = 44, MouseScale = 0.27f, Gap = 14, BesideLamp = 112, NarrowWords = 184;

    private Tween? _wait;
    private Group? _shown;

    private static bool IsKnown
    {
        get => DevicePrefsExtensions.GetBool(KnownKey);
        set => DevicePrefsExtensions.SetBool(KnownKey, value);
    }

    /// <param name="isDue">Whether the player is to know it now.</param>
    public void Begin(bool isDue)
    {
        WaitFor(isDue ? First : Patience);
        // The screen opens in this frame, which has enough to do.
        if (_wait != null) Tween.Call(1, static () => Drawings.Prepare("mouse"), images);
    }

    /// <summary>Something was found.</summary>
    public void Watch()
    {
        if (_wait != null && _shown == null) WaitFor(Patience);
    }

    /// <summary>The player has turned the wheel.</summary>
    public void Learn()
    {
        if (!IsKnown) IsKnown = true;
        _wait?.Stop();
        Leave();
    }

    private void WaitFor(double seconds)
    {
        _wait?.Stop();
        if (!IsKnown && !Measures.IsPhone) _wait = Tween.Call(seconds, Tell, images);
    }

    private void Tell()
    {
        if (App.Current.Input.IsByFinger) return;
        if (!images.IsInit)
        {
            // Something lies over the level, where nobody would see it.
            WaitFor(First);
            return;
        }
        IsKnown = true;
        _shown = Put(images);
        _shown.Alpha = 0;
        _shown.AlphaTo(1, FadeSeconds);
        Tween.Call(Stay, Leave, _shown);
    }

    private void Leave()
    {
        if (_shown is not { } tip) return;
        _shown = null;
        App.Current.Tweens.Stop(tip);
        tip.AlphaTo(0, FadeSeconds).OnEnd(tip.Node.Destroy);
    }

    /// <summary>Puts it below the pictures, where it hides nothing.</summary>
    public static Group Put(GameImagesController images)
    {
        Node first = images.Prints[0].Node, last = images.Prints[^1].Node;
        bool areSideBySide = MathF.Abs(first.Position.Y - last.Position.Y) < 1;
        // In the middle is the lamp, and in the other corner sit hedgehog and mouse.
        var node = new Node("Wheel tip", last) { Anchor = new Vector2(1, 0), Pivot = Vector2.One, Offset = new Vector2(0, -Gap) };
        if (!areSideBySide) (node.Anchor, node.Pivot, node.Offset) = (new Vector2(0.5f, 0), new Vector2(0, 1), new Vector2(BesideLamp, -Gap));
        node.Add(new Plate { Radius = Plate.Pill, CatchesInput = false }).In(Tone.Bubble);
        node.Add(new LayoutItem { MinHeight = Height });
        node.Add(new Row { Padding = new Padding(16, 0, 20, 0), Spacing = 12, Align = new Vector2(0.5f) });
        // Long words shrink before they reach the lamp.
        node.Add(new Fitter { Width = Fit.Preferred, Height = Fit.Preferred, Margin = areSideBySide ? BesideLamp : null });
        var place = new Node("Place", node);
        var mouse = TutorialSigns.PutMouse(place, MouseScale);
        place.Add(new LayoutItem { MinWidth = mouse.Width, PreferredWidth = mouse.Width, MinHeight = mouse.Height, PreferredHeight = mouse.Height });
        if (areSideBySide) Labels.Line(node, TypeStyle.H3.At(17).In(Tone.White), "wheel_tip");
        else Labels.Lines(node, TypeStyle.H3.At(14).In(Tone.White), "wheel_tip").Node.Add(new LayoutItem { PreferredWidth = NarrowWords, Priority = 2 });
        return node.Add(new Group { CatchesInput = false, Interactable = false });
    }
}
