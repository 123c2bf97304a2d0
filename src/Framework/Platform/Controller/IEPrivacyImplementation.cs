namespace Twinsight.Framework.Platform;

/// <summary>Says whether a privacy notice is due, and takes what the player did with it.</summary>
public interface IEPrivacyImplementation
{
    void Initialize();

    EPrivacyState IsEPrivacyNeedToShow();

    void SeeMoreClick();

    void SkipClick();

    void AcceptClick();

    /// <summary>The player sees the notice.</summary>
    void Impression();
}
