/*
 * Picks one of four moves from the transition type and the open type. New sheets rise from below
 * and sink again, while a sheet beneath shrinks and darkens; Change slides content in from the
 * right or out to it. Slides run in real time and report their end through onComplete. Backgrounds
 * are switched along the way, so that two sheets don't both darken the screen.
 */
namespace Twinsight.Framework.UI.Animations;

/// <summary>Lets sheets rise over the screen, push back the sheet below, or take its place from the side.</summary>
public sealed class ModalWindowTransition(QuorTransitionType type, ModalOpenType openType) : IWindowTransition
{
    private const float AnimationDuration = 0.3f, BlackoutDuration = 0.15f, ScaleFactor = 0.95f, Offset = 12;

    private static readonly Func<float, float> Curve = AnimationUtils.Ease;

    public void Transition(Node oldWindow, Node newWindow, Action onComplete)
    {
        var (old, next) = (oldWindow.Get<IAnimatedModalWindow>(), newWindow.Get<IAnimatedModalWindow>());
        switch (type, openType)
        {
            case (QuorTransitionType.Forward, ModalOpenType.New): Rise(oldWindow, old, Sheet(newWindow, next), onComplete); break;
            case (QuorTransitionType.Forward, ModalOpenType.Change): ComeIn(old, newWindow, next, onComplete); break;
            case (QuorTransitionType.Back, ModalOpenType.New): Sink(oldWindow, Sheet(oldWindow, old), next, onComplete); break;
            case (QuorTransitionType.Back, ModalOpenType.Change): GoOut(oldWindow, old, next, onComplete); break;
            default: throw new ArgumentOutOfRangeException(nameof(type), (type, openType), null);
        }
    }

    /// <summary>
    /// Only the window that rises or sinks must be a sheet. The check runs before anything moves.
    /// </summary>
    private static IAnimatedModalWindow Sheet(Node window, IAnimatedModalWindow? sheet) =>
        sheet ?? throw new InvalidOperationException($"'{window.Path}' is no sheet, so it can't rise or sink like one.");

    private static void Rise(Node oldWindow, IAnimatedModalWindow? old, IAnimatedModalWindow next, Action onComplete)
    {
        next.DisableBackground();
        next.GetContent().Offset = new Vector2(0, -oldWindow.Height);
        Move(next.GetContent(), Vector2.Zero).OnEnd(onComplete);
        if (old == null)
        {
            // With no sheet below, the background just disabled is made active again by this fade.
            next.PlayBackgroundFade(QuorTransitionType.Forward, AnimationDuration, Curve);
            return;
        }
        // The sheet below steps back: its upper edge stays a little above that of the new one.
        var below = old.GetContent();
        // Shrinking about the middle lowers the upper edge by half the lost height. For a height
        // of 800 that is 20, and 12 / 0.95 adds about 12.6, so the sheet moves up by about 32.6.
        float up = Offset / ScaleFactor + (below.Height - ScaleFactor * below.Height) / 2;
        below.ScaleTo(ScaleFactor, AnimationDuration).Ease(Curve).InRealTime();
        below.OffsetYTo(below.Offset.Y + up, AnimationDuration).Ease(Curve).InRealTime();
        // Starts halfway, so the darkening ends together with the 0.3 second move.
        Tween.Call(BlackoutDuration, () => old.PlayModalFullBlackout(QuorTransitionType.Forward, BlackoutDuration, Curve), below).InRealTime();
    }

    private static void Sink(Node oldWindow, IAnimatedModalWindow old, IAnimatedModalWindow? next, Action onComplete)
    {
        oldWindow.ToFront();
        next?.EnableBackground();
        old.DisableBackground();
        Leave(old.GetContent(), new Vector2(0, -oldWindow.Height), onComplete);
        if (next == null)
        {
            old.PlayBackgroundFade(QuorTransitionType.Back, AnimationDuration, Curve);
            return;
        }
        next.GetContent().ScaleTo(1, AnimationDuration).Ease(Curve).InRealTime();
        // Goes to 0 and not back by a difference, so the offset that Rise added needn't be known.
        next.GetContent().OffsetYTo(0, AnimationDuration).Ease(Curve).InRealTime();
        next.PlayModalFullBlackout(QuorTransitionType.Back, BlackoutDuration, Curve);
    }

    private static void ComeIn(IAnimatedModalWindow? old, Node newWindow, IAnimatedModalWindow? next, Action onComplete)
    {
        // A window that is no sheet slides as a whole.
        var content = next?.GetContent() ?? newWindow;
        content.Offset = new Vector2(content.Width, 0);
        next?.DisableBackground();
        next?.SetMask(true);
        Move(content, Vector2.Zero).OnEnd(() =>
        {
            onComplete();
            // The old background stays until the slide is over, then the new one takes its place
            // in the same step.
            old?.DisableBackground();
            next?.EnableBackground();
            next?.SetMask(false);
        });
        old?.PlayModalContentBlackout(QuorTransitionType.Forward, AnimationDuration, Curve);
    }

    private static void GoOut(Node oldWindow, IAnimatedModalWindow? old, IAnimatedModalWindow? next, Action onComplete)
    {
        var content = old?.GetContent() ?? oldWindow;
        content.ToFront();
        oldWindow.ToFront();
        old?.DisableBackground();
        old?.SetMask(true);
        // Here the backgrounds change places before the slide, as the content that leaves uncovers
        // the next sheet.
        next?.EnableBackground();
        Leave(content, new Vector2(content.Width, 0), () =>
        {
            onComplete();
            old?.SetMask(false);
        });
        next?.PlayModalContentBlackout(QuorTransitionType.Back, AnimationDuration, Curve);
    }

    private static Tween Move(Node content, Vector2 place) => Slide.To(content, place, AnimationDuration, Curve).InRealTime();

    private static void Leave(Node content, Vector2 place, Action onComplete) => Move(content, place).OnEnd(() =>
    {
        // Called while the content is still out of view; resetting first would put it back in its
        // place too early. The callback may destroy the window, which Slide.Reset allows for.
        onComplete();
        Slide.Reset(content);
    });
}
