/*
 * Moves the opacity of two groups and the scale of the content's node to bring an alert in or out.
 * Both runs first stop earlier tweens, then start new ones side by side in real time. The end is
 * reported by the content's scale tween alone, so no other tween may outlast it.
 */
namespace Twinsight.Framework.UI.Windows;

/// <summary>Lets an alert jump up while the screen behind it darkens, and lets both go. It keeps its pace while the game stands still.</summary>
public sealed class QuorPopupAnimation(Group back, Group content) : Component, IShowAnimation, IHideAnimation
{
    private const float BackAnimationDuration = 0.3f, ShowAnimationDuration = 0.4f, HideAnimationDuration = 0.2f;
    private const float StartScale = 0.785f, ScaleFactor = 2;

    private static readonly Func<float, float> Jump = Easing.OutBackBy(ScaleFactor);

    public void PlayShow(Action showLogic, Action onComplete)
    {
        Stop();
        (back.Alpha, content.Alpha, content.Node.Scale) = (0, 0, new Vector2(StartScale));
        // Runs after the start values are set, or the alert could appear at full size first.
        showLogic();
        back.AlphaTo(1, BackAnimationDuration).Ease(Easing.InOutCirc).InRealTime();
        content.AlphaTo(1, ShowAnimationDuration).Ease(Jump).InRealTime();
        content.Node.ScaleTo(1, ShowAnimationDuration).Ease(Jump).InRealTime().OnEnd(onComplete);
    }

    public void PlayHide(Action hideLogic, Action onComplete)
    {
        Stop();
        back.AlphaTo(0, HideAnimationDuration).Ease(Easing.OutCubic).InRealTime();
        content.AlphaTo(0, HideAnimationDuration).Ease(Easing.OutCubic).InRealTime();
        content.Node.ScaleTo(StartScale, HideAnimationDuration).Ease(Easing.OutCubic).InRealTime().OnEnd(() =>
        {
            (back.Alpha, content.Alpha, content.Node.Scale) = (1, 1, Vector2.One);
            // Opacity and scale are already back at 1, so a later show without this animation
            // doesn't find them at their end values.
            hideLogic();
            onComplete();
        });
    }

    private void Stop()
    {
        App.Current.Tweens.Stop(back);
        App.Current.Tweens.Stop(content.Node);
    }
}
