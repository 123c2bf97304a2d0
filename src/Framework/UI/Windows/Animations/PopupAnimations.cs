namespace Twinsight.Framework.UI.Animations;

/// <summary>Adds the default show and hide animations to a popup.</summary>
public static class PopupAnimations
{
    private const float Scale = 0.92f, HideSeconds = 0.18f;

    /// <param name="window">The node of the window's view.</param>
    /// <param name="body">The node that grows and shrinks.</param>
    /// <param name="back">The group that darkens the screen behind the popup; null for none.</param>
    public static void Put(Node window, Node body, Group? back = null)
    {
        var group = body.Add(new Group());
        window.Add(new PopupShowAnimation(group) { Back = back, ContentScale = Scale });
        window.Add(new PopupHideAnimation(group) { Back = back, ContentScale = Scale, Duration = HideSeconds });
    }
}

/// <summary>Shows a popup by scaling and fading in its body. Also works while the game is paused.</summary>
/// <param name="content">The popup's body; if null, the popup appears at once, but the end is reported only after the usual time.</param>
public sealed class PopupShowAnimation(Group? content) : Component, IShowAnimation
{
    public float DurationShowingContent { get; init; } = 0.3f;

    /// <summary>The scale at the start of the animation.</summary>
    public float ContentScale { get; init; } = 0.7f;

    /// <summary>A group that fades in behind the body; null for none.</summary>
    public Group? Back { get; init; }

    public void PlayShow(Action showLogic, Action onComplete)
    {
        if (Back != null)
        {
            App.Current.Tweens.Stop(Back);
            Back.Alpha = 0;
        }
        if (content != null)
        {
            App.Current.Tweens.Stop(content.Node);
            (content.Node.Scale, content.Alpha) = (new Vector2(ContentScale), 0);
        }
        showLogic();
        if (content != null)
        {
            content.AlphaTo(1, DurationShowingContent / 2).InRealTime();
            content.Node.ScaleTo(1, DurationShowingContent).Ease(Easing.OutBack).InRealTime();
        }
        Back?.AlphaTo(1, Math.Min(PopupBackdrop.Seconds, DurationShowingContent)).InRealTime();
        Tween.Call(DurationShowingContent, onComplete, this).InRealTime();
    }
}

/// <summary>Hides a popup by scaling and fading out its body. Also works while the game is paused.</summary>
/// <param name="content">The popup's body; if null, the popup is hidden without an animation, but after the same time.</param>
public sealed class PopupHideAnimation(Group? content) : Component, IHideAnimation
{
    public float Duration { get; init; } = 0.2f;

    /// <summary>The scale at the end of the animation.</summary>
    public float ContentScale { get; init; } = 0.7f;

    /// <summary>A group that fades out behind the body; null for none.</summary>
    public Group? Back { get; init; }

    public void PlayHide(Action hideLogic, Action onComplete)
    {
        void End()
        {
            if (content != null) (content.Node.Scale, content.Alpha) = (Vector2.One, 1);
            if (Back != null) Back.Alpha = 1;
            hideLogic();
            onComplete();
        }
        Node.Get<PopupFrame>()?.ShowReplaced();
        if (content == null)
        {
            Tween.Call(Duration, End, this).InRealTime();
            return;
        }
        App.Current.Tweens.Stop(content.Node);
        if (Back != null) App.Current.Tweens.Stop(Back);
        Back?.AlphaTo(0, Duration).InRealTime();
        new Sequence(this)
            .Join(content.Node.ScaleTo(ContentScale, Duration).Ease(Easing.OutQuart))
            .Join(content.AlphaTo(0, Duration))
            .InRealTime().OnEnd(End);
    }
}
