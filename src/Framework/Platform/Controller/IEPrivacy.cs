namespace Twinsight.Framework.Platform;

/// <summary>The game's side of the privacy notice.</summary>
public interface IEPrivacy : IEPrivacyImplementation
{
    /// <summary>Another notice is due; raised on the device's thread.</summary>
    event Action<EPrivacyState>? PrivacyPendingChange;
}
