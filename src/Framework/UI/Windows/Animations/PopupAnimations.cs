namespace Twinsight.Framework.UI.Animations;

/// <summary>Gives a popup the way of coming and going that nearly all of them have.</summary>
public static class PopupAnimations
{
    /// <param name="window">The node of the window's view.</param>
    /// <param name="body">What grows and shrinks on it.</param>
    public static void Put(Node window, Node body)
    {
        var group = body.Add(new Group());
        window.Add(new PopupShowAnimation(group));
        window.Add(new PopupHideAnimation(group));
    }
}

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
