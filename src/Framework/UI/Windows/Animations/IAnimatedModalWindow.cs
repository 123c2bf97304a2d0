namespace Twinsight.Framework.UI.Animations;

/// <summary>A component on a window that is a sheet: its content moves while what lies behind it darkens.</summary>
public interface IAnimatedModalWindow
{
    Node GetContent();

    void PlayBackgroundFade(QuorTransitionType type, float duration, Func<float, float> curve);

    void DisableBackground();

    void EnableBackground();

    /// <summary>Darkens the whole sheet, which another one covers.</summary>
    void PlayModalFullBlackout(QuorTransitionType type, float duration, Func<float, float> curve);

    /// <summary>Darkens the sheet's content while another one takes its place.</summary>
    void PlayModalContentBlackout(QuorTransitionType type, float duration, Func<float, float> curve);

    /// <summary>Whether the sheet hides what reaches over its edges.</summary>
    void SetMask(bool isOn);
}
