/*
 * Carries the privacy notice between the game and the device's consent module. Initialize
 * registers the message handler before it subscribes, so that a change reported straight after
 * subscribing finds its listener. Answers to the direct query and pushed changes pass through the
 * same translation from number to state.
 */
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Asks the device's consent module about the privacy notice.</summary>
public sealed class EPrivacyAndroid(Action<EPrivacyState> pendingChange) : IEPrivacyImplementation
{
    private enum Methods { SubscribeOnEPrivacyChange, IsEPrivacyNeedToShow, EPrivacySeeMore, EPrivacySkip, EPrivacyAccept, EPrivacyImpression }

    public void Initialize()
    {
        QuorDispatcherAndroid.RegisterListener(OnMessage);
        CallStatic(AndroidModule.Consent, Methods.SubscribeOnEPrivacyChange);
    }

    public EPrivacyState IsEPrivacyNeedToShow() => Read(CallStatic<int>(AndroidModule.Consent, Methods.IsEPrivacyNeedToShow));

    public void SeeMoreClick() => CallStatic(AndroidModule.Consent, Methods.EPrivacySeeMore);

    public void SkipClick() => CallStatic(AndroidModule.Consent, Methods.EPrivacySkip);

    public void AcceptClick() => CallStatic(AndroidModule.Consent, Methods.EPrivacyAccept);

    public void Impression() => CallStatic(AndroidModule.Consent, Methods.EPrivacyImpression);

    /// <summary>
    /// The device's numbers differ from the enum's own, so a cast would be wrong: 0 becomes
    /// Notification (1), 1 becomes Popup (2), and anything else, such as 2, becomes None.
    /// </summary>
    private static EPrivacyState Read(int answer) => answer switch
    {
        0 => EPrivacyState.Notification,
        1 => EPrivacyState.Popup,
        _ => EPrivacyState.None,
    };

    private void OnMessage(string message, string data)
    {
        if (message == nameof(EPrivacyPendingChange) && NativeMessage.Read<EPrivacyPendingChange>(data) is { } change) pendingChange(Read(change.needToShow));
    }

    private sealed record EPrivacyPendingChange(int needToShow);
}
