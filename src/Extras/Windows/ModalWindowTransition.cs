/*
 * Animates the change from one window to another, with sheets as the main case.
 * ModalWindowTransition picks one of four moves from its two enum values and drives the sheets
 * only through IAnimatedModalWindow, which ModalWindowBehaviour implements with its nodes, groups
 * and optional mask. Dark layers that are a Graphic are faded by Blackout, which both window
 * behaviours share, while ModalWindowBehaviour fades its blackout groups itself.
 * QuorTransitionWithFading adds the same layer fade to an ordinary slide. In the modal moves, the
 * caller's callback runs when the slide ends, and masks and offsets are put back only after it.
 */
namespace Twinsight.Framework.UI.Animations;

/// <summary>The transition between sheets: a new sheet slides up over the one below and pushes it back, or replaces it from the side.</summary>
public sealed class ModalWindowTransition(QuorTransitionType type, ModalOpenType openType) : IWindowTransition
{
    /// <summary>
    /// BlackoutDuration is half of AnimationDuration: in SlideUp the blackout waits 0.15, then runs
    /// 0.15, and so ends with the 0.3 slide. Change the two together.
    /// </summary>
    private const float AnimationDuration = 0.3f, BlackoutDuration = 0.15f, ScaleFactor = 0.95f, Offset = 12;

    private static readonly Func<float, float> Curve = AnimationUtils.Ease;

    public void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        var (old, next) = (oldWindow.Get<IAnimatedModalWindow>(), newWindow.Get<IAnimatedModalWindow>());
        switch (type, openType)
        {
            // RequireSheet runs before the move does, so a wrong window throws while nothing has
            // been changed yet. The window that slides vertically must be a sheet; the other one
            // may be null here.
            case (QuorTransitionType.Forward, ModalOpenType.New): SlideUp(oldWindow, old, RequireSheet(newWindow, next), onComplete); break;
            case (QuorTransitionType.Forward, ModalOpenType.Change): SlideIn(old, newWindow, next, onComplete); break;
            case (QuorTransitionType.Back, ModalOpenType.New): SlideDown(oldWindow, RequireSheet(oldWindow, old), next, onComplete); break;
            case (QuorTransitionType.Back, ModalOpenType.Change): SlideOut(oldWindow, old, next, onComplete); break;
            default: throw new InvalidOperationException($"There is no transition {type} {openType}.");
        }
    }

    private static IAnimatedModalWindow RequireSheet(Node window, IAnimatedModalWindow? sheet) =>
        sheet ?? throw new InvalidOperationException($"'{window.Path}' isn't a sheet, so it can't be animated like one.");

    private static void SlideUp(Node oldWindow, IAnimatedModalWindow? old, IAnimatedModalWindow next, Action onComplete)
    {
        // With a sheet below, that sheet's background goes on serving and this one stays off.
        // Without one, PlayBackgroundFade switches this layer on again, so it has to come after
        // this call.
        next.DisableBackground();
        next.GetContent().Offset = new Vector2(0, -oldWindow.Height);
        Move(next.GetContent(), Vector2.Zero).OnEnd(onComplete);
        if (old == null)
        {
            next.PlayBackgroundFade(QuorTransitionType.Forward, AnimationDuration, Curve);
            return;
        }
        // The sheet below shrinks and moves up, so that its upper edge stays visible above the new one.
        var below = old.GetContent();
        // The second term is half the height lost by shrinking, which makes up for the drop of the
        // upper edge. For a height of 1000 it is (1000 - 950) / 2 = 25, and with 12 / 0.95 ≈ 12.6
        // the sheet moves up by about 37.6.
        float up = Offset / ScaleFactor + (below.Height - ScaleFactor * below.Height) / 2;
        below.ScaleTo(ScaleFactor, AnimationDuration).Ease(Curve).InRealTime();
        below.OffsetYTo(below.Offset.Y + up, AnimationDuration).Ease(Curve).InRealTime();
        Tween.Call(BlackoutDuration, () => old.PlayModalFullBlackout(QuorTransitionType.Forward, BlackoutDuration, Curve), below).InRealTime();
    }

    private static void SlideDown(Node oldWindow, IAnimatedModalWindow old, IAnimatedModalWindow? next, Action onComplete)
    {
        // The leaving window must be drawn over the one it uncovers, or its slide would be hidden.
        oldWindow.ToFront();
        next?.EnableBackground();
        old.DisableBackground();
        MoveAndReset(old.GetContent(), new Vector2(0, -oldWindow.Height), onComplete);
        if (next == null)
        {
            old.PlayBackgroundFade(QuorTransitionType.Back, AnimationDuration, Curve);
            return;
        }
        // The way back ends at fixed values instead of subtracting what SlideUp added, so a sheet
        // at rest must have scale 1 and a vertical offset of 0.
        next.GetContent().ScaleTo(1, AnimationDuration).Ease(Curve).InRealTime();
        next.GetContent().OffsetYTo(0, AnimationDuration).Ease(Curve).InRealTime();
        next.PlayModalFullBlackout(QuorTransitionType.Back, BlackoutDuration, Curve);
    }

    private static void SlideIn(IAnimatedModalWindow? old, Node newWindow, IAnimatedModalWindow? next, Action onComplete)
    {
        // A window that isn't a sheet moves as a whole; of a sheet only the content moves, while
        // its mask cuts off what is still outside the edges.
        var content = next?.GetContent() ?? newWindow;
        content.Offset = new Vector2(content.Width, 0);
        next?.DisableBackground();
        next?.SetMask(true);
        Move(content, Vector2.Zero).OnEnd(() =>
        {
            onComplete();
            // The old background stays on during the slide and is exchanged only now, so that two
            // backgrounds don't darken the screen together.
            old?.DisableBackground();
            next?.EnableBackground();
            next?.SetMask(false);
        });
        old?.PlayModalContentBlackout(QuorTransitionType.Forward, AnimationDuration, Curve);
    }

    private static void SlideOut(Node oldWindow, IAnimatedModalWindow? old, IAnimatedModalWindow? next, Action onComplete)
    {
        var content = old?.GetContent() ?? oldWindow;
        content.ToFront();
        oldWindow.ToFront();
        old?.DisableBackground();
        old?.SetMask(true);
        // Unlike in SlideIn, the backgrounds are exchanged before the slide, because the window
        // that stays is already in place.
        next?.EnableBackground();
        MoveAndReset(content, new Vector2(content.Width, 0), () =>
        {
            onComplete();
            old?.SetMask(false);
        });
        next?.PlayModalContentBlackout(QuorTransitionType.Back, AnimationDuration, Curve);
    }

    private static Tween Move(Node content, Vector2 place) => Slide.To(content, place, AnimationDuration, Curve).InRealTime();

    /// <summary>
    /// The callback comes before the reset, so the content is still at its end position when the
    /// caller finishes the change, and returns to its place afterwards.
    /// </summary>
    private static void MoveAndReset(Node content, Vector2 place, Action onComplete) => Move(content, place).OnEnd(() =>
    {
        onComplete();
        Slide.Reset(content);
    });
}

/// <summary>Holds the parts of a sheet that are moved and darkened during a transition.</summary>
public sealed class ModalWindowBehaviour(Node contentRect, Graphic background, Group contentBlackout, Group fullBlackout, Mask? mask = null)
    : Component, IAnimatedModalWindow
{
    public Node GetContent() => contentRect;

    public void PlayBackgroundFade(QuorTransitionType type, float duration, Func<float, float> curve) =>
        Blackout.Fade(background, type, duration, curve, staysOn: ScreenUtils.IsTablet);

    public void DisableBackground() => background.Node.Active = false;

    public void EnableBackground() => background.Node.Active = true;

    public void PlayModalFullBlackout(QuorTransitionType type, float duration, Func<float, float> curve) => Fade(fullBlackout, type, duration, curve);

    /// <summary>
    /// The group is cleared at the end in both directions, so the darkening lasts only as long as
    /// the move. The full blackout instead keeps its last value until it is played back or the
    /// component is disabled.
    /// </summary>
    public void PlayModalContentBlackout(QuorTransitionType type, float duration, Func<float, float> curve) =>
        Fade(contentBlackout, type, duration, curve).OnEnd(() => contentBlackout.Alpha = 0);

    public void SetMask(bool isOn)
    {
        if (mask != null) mask.Enabled = isOn;
    }

    /// <summary>
    /// A sheet that was covered is left at scale 0.95 and fully darkened; without this it would
    /// look that way when shown again.
    /// </summary>
    protected override void OnDisable()
    {
        contentRect.Scale = Vector2.One;
        contentBlackout.Alpha = fullBlackout.Alpha = 0;
    }

    private static Tween Fade(Group group, QuorTransitionType type, float duration, Func<float, float> curve)
    {
        (float from, float to) = type switch
        {
            QuorTransitionType.Forward => (0, 1),
            QuorTransitionType.Back => (1, 0),
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
        // From sets the start value, so a fade begins at exactly 0 or 1 whatever the group's alpha
        // was before.
        return group.AlphaTo(to, duration).From(from).Ease(curve).InRealTime();
    }
}

/// <summary>A component on a sheet window, whose content moves while the background darkens.</summary>
public interface IAnimatedModalWindow
{
    Node GetContent();

    void PlayBackgroundFade(QuorTransitionType type, float duration, Func<float, float> curve);

    void DisableBackground();

    void EnableBackground();

    /// <summary>Darkens the whole sheet while another one covers it.</summary>
    void PlayModalFullBlackout(QuorTransitionType type, float duration, Func<float, float> curve);

    /// <summary>Darkens the sheet's content while another one replaces it.</summary>
    void PlayModalContentBlackout(QuorTransitionType type, float duration, Func<float, float> curve);

    /// <summary>Sets whether content outside the sheet's edges is hidden.</summary>
    void SetMask(bool isOn);
}

/// <summary>Whether a sheet opens over the others or replaces one.</summary>
public enum ModalOpenType { New, Change }

/// <summary>Fades a dark layer in or out during a transition, and restores its original transparency.</summary>
internal static class Blackout
{
    /// <param name="staysOn">Whether the layer stays visible after it has faded in.</param>
    public static void Fade(Graphic layer, QuorTransitionType type, float duration, Func<float, float> curve, bool staysOn = false)
    {
        if (type is not (QuorTransitionType.Forward or QuorTransitionType.Back)) throw new ArgumentOutOfRangeException(nameof(type), type, null);
        bool comes = type == QuorTransitionType.Forward;
        // The current alpha is taken as the layer's full strength, so the layer must not be in the
        // middle of another fade when this is called.
        float alpha = layer.Color.Alpha / 255f;
        layer.Node.Active = true;
        layer.AlphaTo(comes ? alpha : 0, duration).From(comes ? 0 : alpha).Ease(curve).InRealTime().OnEnd(() =>
        {
            // Fading out leaves the alpha at 0, which the next fade would read as full strength.
            // Adding 0.5 rounds, since the cast cuts off decimals: 128 becomes about 0.502 and
            // returns as 128.
            if (!comes) layer.Color = layer.Color.WithAlpha((byte)(alpha * 255 + 0.5f));
            // After fading out the layer is always switched off; after fading in it remains only
            // with staysOn.
            layer.Node.Active = comes && staysOn;
        });
    }
}

/// <summary>Holds the part of a window that slides during a transition, and the dark layer over it.</summary>
public sealed class TransitionWindowBehaviour(Node contentRect, Graphic contentBlackout) : Component, IAnimatedTransitionWindow
{
    public Node GetContent() => contentRect;

    public void PlayContentBlackoutFade(QuorTransitionType type, float duration, Func<float, float> curve) =>
        Blackout.Fade(contentBlackout, type, duration, curve);

    public void DisableBlackout() => contentBlackout.Node.Active = false;
}

/// <summary>The slide transition, which also darkens or brightens the window underneath.</summary>
public sealed class QuorTransitionWithFading(QuorTransitionType type, QuorTransitionDirection direction) : QuorTransition(type, direction)
{
    public override void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        base.Transition(oldWindow, newWindow, onComplete);
        // The lower window is the one being left on the way forward and the one being returned to
        // on the way back. Without the component it simply isn't darkened, and the slide runs as
        // usual.
        var below = Type == QuorTransitionType.Forward ? oldWindow : newWindow;
        below.Get<IAnimatedTransitionWindow>()?.PlayContentBlackoutFade(Type, AnimationDuration, AnimationUtils.Ease);
    }
}
