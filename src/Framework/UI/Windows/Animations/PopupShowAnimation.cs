namespace Twinsight.Framework.UI.Animations;

/// <summary>Lets a popup's body grow and fade in.</summary>
/// <param name="content">The body; without one the popup only takes its time.</param>
public sealed class PopupShowAnimation(Group? content) : Component, IShowAnimation
{
    public float DurationShowingContent { get; init; } = 0.3f;

    /// <summary>The size at which it begins.</summary>
    public float ContentScale { get; init; } = 0.7f;

    public void PlayShow(Action showLogic, Action onComplete)
    {
        if (content != null)
        {
            App.Current.Tweens.Stop(content.Node);
            (content.Node.Scale, content.Alpha) = (new Vector2(ContentScale), 0);
        }
        showLogic();
        if (content != null)
        {
            content.AlphaTo(1, DurationShowingContent / 2);
            content.Node.ScaleTo(1, DurationShowingContent).Ease(Easing.OutBack);
        }
        Tween.Call(DurationShowingContent, onComplete, this).InRealTime();
    }
}
