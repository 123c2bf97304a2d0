namespace Twinsight.Framework.UI.Animations;

/// <summary>Lets a popup's body shrink and fade out.</summary>
/// <param name="content">The body; without one the popup only takes its time.</param>
public sealed class PopupHideAnimation(Group? content) : Component, IHideAnimation
{
    public float Duration { get; init; } = 0.2f;

    /// <summary>The size at which it is gone.</summary>
    public float ContentScale { get; init; } = 0.7f;

    public void PlayHide(Action hideLogic, Action onComplete)
    {
        void End()
        {
            if (content != null) (content.Node.Scale, content.Alpha) = (Vector2.One, 1);
            hideLogic();
            onComplete();
        }
        if (content == null)
        {
            Tween.Call(Duration, End, this).InRealTime();
            return;
        }
        App.Current.Tweens.Stop(content.Node);
        new Sequence(this)
            .Join(content.Node.ScaleTo(ContentScale, Duration).Ease(Easing.OutQuart))
            .Join(content.AlphaTo(0, Duration))
            .OnEnd(End);
    }
}
