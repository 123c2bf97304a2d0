using System.Numerics;
using SkiaSharp;
using Twinsight.Engine;

namespace Twinsight.Framework.UI.Windows;

/// <summary>Lets an alert jump up while the screen behind it darkens, and lets both go. It keeps its pace while the game stands still.</summary>
public sealed class QuorPopupAnimation(Graphic back, Group content) : Component, IShowAnimation, IHideAnimation
{
    private const float BackAnimationDuration = 0.3f, ShowAnimationDuration = 0.4f, HideAnimationDuration = 0.2f;
    private const float StartScale = 0.785f, ScaleFactor = 2;

    private static readonly Func<float, float> Jump = Easing.OutBackBy(ScaleFactor);

    // Through the shade, since the colour belongs to the theme.
    private float BackAlpha
    {
        get => back.Shade.Alpha / 255f;
        set => back.Shade = SKColors.White.WithAlpha((byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f));
    }

    public void PlayShow(Action showLogic, Action onComplete)
    {
        Stop();
        (BackAlpha, content.Alpha, content.Node.Scale) = (0, 0, new Vector2(StartScale));
        showLogic();
        FadeBack(1, BackAnimationDuration, Easing.InOutCirc);
        content.AlphaTo(1, ShowAnimationDuration).Ease(Jump).InRealTime();
        content.Node.ScaleTo(1, ShowAnimationDuration).Ease(Jump).InRealTime().OnEnd(onComplete);
    }

    public void PlayHide(Action hideLogic, Action onComplete)
    {
        Stop();
        FadeBack(0, HideAnimationDuration, Easing.OutCubic);
        content.AlphaTo(0, HideAnimationDuration).Ease(Easing.OutCubic).InRealTime();
        content.Node.ScaleTo(StartScale, HideAnimationDuration).Ease(Easing.OutCubic).InRealTime().OnEnd(() =>
        {
            (BackAlpha, content.Alpha, content.Node.Scale) = (1, 1, Vector2.One);
            hideLogic();
            onComplete();
        });
    }

    private void FadeBack(float alpha, float seconds, Func<float, float> ease) =>
        Tween.Value(BackAlpha, alpha, seconds, v => BackAlpha = v, back).Ease(ease).InRealTime();

    private void Stop()
    {
        App.Current.Tweens.Stop(back);
        App.Current.Tweens.Stop(content.Node);
    }
}
