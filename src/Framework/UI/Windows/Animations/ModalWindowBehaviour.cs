/*
 * Gives sheet transitions the parts they animate: the content, the background behind it and two
 * blackout groups. Forward darkens and Back brightens; other types throw. Disabling the component
 * undoes the scale and both blackouts, but not the content's offset, which the transitions must
 * restore.
 */
namespace Twinsight.Framework.UI.Animations;

/// <summary>Names the parts of a sheet that move and darken.</summary>
public sealed class ModalWindowBehaviour(Node contentRect, Graphic background, Group contentBlackout, Group fullBlackout, Mask? mask = null)
    : Component, IAnimatedModalWindow
{
    public Node GetContent() => contentRect;

    /// <summary>
    /// After Forward the background stays active only on tablets; elsewhere it is switched off when
    /// the fade ends.
    /// </summary>
    public void PlayBackgroundFade(QuorTransitionType type, float duration, Func<float, float> curve) =>
        Blackout.Fade(background, type, duration, curve, staysOn: ScreenUtils.IsTablet);

    public void DisableBackground() => background.Node.Active = false;

    public void EnableBackground() => background.Node.Active = true;

    public void PlayModalFullBlackout(QuorTransitionType type, float duration, Func<float, float> curve) => Fade(fullBlackout, type, duration, curve);

    /// <summary>
    /// Cleared at the end even after Forward, whereas the full blackout stays at 1 until Back or
    /// OnDisable.
    /// </summary>
    public void PlayModalContentBlackout(QuorTransitionType type, float duration, Func<float, float> curve) =>
        Fade(contentBlackout, type, duration, curve).OnEnd(() => contentBlackout.Alpha = 0);

    public void SetMask(bool isOn)
    {
        if (mask != null) mask.Enabled = isOn;
    }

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
        return group.AlphaTo(to, duration).From(from).Ease(curve).InRealTime();
    }
}
