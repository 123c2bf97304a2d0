using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Connects the game with the device's module for the privacy notice.</summary>
[ELog("[privacy]")]
public sealed class EPrivacy : IEPrivacy
{
    private IEPrivacyImplementation? _implementation;

    public event Action<EPrivacyState>? PrivacyPendingChange;

    private IEPrivacyImplementation Implementation => _implementation ??= EPrivacyFactory.GetAndroid(state => PrivacyPendingChange?.Invoke(state));

    /// <summary>Starts listening to the device. Has no effect if another method was called before.</summary>
    public void Initialize()
    {
        if (_implementation == null) Implementation.Initialize();
    }

    public EPrivacyState IsEPrivacyNeedToShow() => Implementation.IsEPrivacyNeedToShow();

    public void SeeMoreClick() => Implementation.SeeMoreClick();

    public void SkipClick() => Implementation.SkipClick();

    public void AcceptClick() => Implementation.AcceptClick();

    public void Impression() => Implementation.Impression();
}

/// <summary>Calls the device's consent module for the privacy notice.</summary>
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

/// <summary>Creates the device's implementation of the privacy notice.</summary>
public static class EPrivacyFactory
{
    public static IEPrivacyImplementation GetAndroid(Action<EPrivacyState> callback) => new EPrivacyAndroid(callback);
}

/// <summary>The type of privacy notice that has to be shown.</summary>
public enum EPrivacyState { None = 0, Notification = 1, Popup = 2 }

/// <summary>The privacy notice, as used by the game.</summary>
public interface IEPrivacy : IEPrivacyImplementation
{
    /// <summary>Raised on the device's thread when a different notice has to be shown.</summary>
    event Action<EPrivacyState>? PrivacyPendingChange;
}

/// <summary>Tells which privacy notice has to be shown, and reports the player's reaction to it.</summary>
public interface IEPrivacyImplementation
{
    void Initialize();

    EPrivacyState IsEPrivacyNeedToShow();

    void SeeMoreClick();

    void SkipClick();

    void AcceptClick();

    /// <summary>Reports that the notice is visible.</summary>
    void Impression();
}
