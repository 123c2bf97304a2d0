/*
 * Implements the app controller on top of the device's consent, lifecycle and id modules. Requests
 * go out as static calls named by the private enums, some of them only if the module's version
 * supports them. Answers that arrive later come as named messages to OnMessage, which turns them
 * into events. News that must not wait for a frame is raised directly on the device's thread, and
 * the rest is posted to the main thread. Initialize must run first, as it registers the listener
 * and starts the modules.
 */
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Provides consent, sessions and ids through the device's modules, and forwards their messages.</summary>
public sealed class QuorAppControllerAndroid : Component, IQuorAppControllerImpl
{
    private bool _isInitialized;

    public event Action<bool>? ConsentAccepted;
    public event Action? ConsentShown;
    public event Action<QuorAppState>? AppStateChanged;
    public event Action<QuorSessionState>? SessionStateChanged;
    public event Action? ContactSupport;
    public event RemoveUserDataEvent? RemoveUserData;

    /// <summary>Never raised, because on this device only the game itself changes the player's id.</summary>
    public event Action<string>? QuidUpdated
    {
        add { }
        remove { }
    }

    private enum Methods
    {
        ConsentInit,
        SubscribeOnConsentChanges,
        HasConsent,
        ShowPrivacySettings,
        ShowPrivacyPolicy,
        ShowTerms,
        SendEventWithConsentParams,
        IsAgeRestrictedUser,
        SubscribeOnDeleteUserData,
        DeleteUserDataFinished,
        ShowPrivacyPreferences,
        IsEuRegion,
        GetApplies,
    }

    private enum LifeCycleMethods { LifecycleInit, GetCurrentSessionId }

    private enum IdMethods { GetQuid, SetQuid, GetQuorAppId, GetInstallationId, GetAdvertisingId }

    /// <summary>
    /// The messages that OnMessage handles; one with any other name is ignored there.
    /// </summary>
    private enum Callbacks { EConsent, ELApplicationStateChanged, ELSessionStateChanged, EContactSupport, EDeleteUserData }

    public int SessionNumber => CallStatic<int>(AndroidModule.Lifecycle, LifeCycleMethods.GetCurrentSessionId);

    /// <summary>
    /// The module answers in milliseconds since the Unix epoch, so 86,400,000 means one day after
    /// it. An answer of -1 counts as no date, and the creation time of the game's data directory is
    /// used instead.
    /// </summary>
    public DateTime InstallDate => CallStatic<long>(AndroidModule.QuorUtils, "GetInstallDate") is var milliseconds and not -1
        ? DateTime.UnixEpoch.AddMilliseconds(milliseconds)
        : Directory.GetCreationTime(ApplicationUtils.PersistentDirectory);

    public string Quid
    {
        get => CallStatic<string>(AndroidModule.Id, IdMethods.GetQuid);
        set => CallStatic(AndroidModule.Id, IdMethods.SetQuid, value);
    }

    public string Qaid => CallStatic<string>(AndroidModule.Id, IdMethods.GetQuorAppId);

    public string InstallationId => CallStatic<string>(AndroidModule.Id, IdMethods.GetInstallationId);

    public string AdvertisingId => CallStatic<string>(AndroidModule.Id, IdMethods.GetAdvertisingId);

    public void Initialize()
    {
        if (_isInitialized) return;
        // Set before the work starts, so that a ConsentShown handler that calls Initialize again
        // returns at once instead of starting the modules twice.
        _isInitialized = true;
        QuorAppInfo.SetModuleInitialized();
        // Registered before the modules start and before the subscriptions, so that their first
        // messages are not missed.
        QuorDispatcherAndroid.RegisterListener(OnMessage);
        // Raised synchronously on the caller's thread, so a handler added after Initialize misses
        // it.
        ConsentShown?.Invoke();
        CallStatic(AndroidModule.Consent, Methods.ConsentInit);
        CallStatic(AndroidModule.Lifecycle, LifeCycleMethods.LifecycleInit);
        CallStatic(AndroidModule.Consent, Methods.SubscribeOnConsentChanges);
        // Modules older than 4.2.2 are not asked for deletion requests.
        if (QuorDispatcherAndroid.IsAtLeast(QuorDispatcherAndroid.V4_2_2)) CallStatic(AndroidModule.Consent, Methods.SubscribeOnDeleteUserData);
    }

    public bool IsConsentAccepted() => CallStatic<bool>(AndroidModule.Consent, Methods.HasConsent);

    public void ShowPrivacyRights() => CallStatic(AndroidModule.Consent, Methods.ShowPrivacySettings);

    public void ShowPrivacyPolicy() => CallStatic(AndroidModule.Consent, Methods.ShowPrivacyPolicy);

    public void ShowPrivacyPreferences()
    {
        // Does nothing on modules older than 4.17.
        if (QuorDispatcherAndroid.IsAtLeast(QuorDispatcherAndroid.V4_17)) CallStatic(AndroidModule.Consent, Methods.ShowPrivacyPreferences);
    }

    /// <summary>
    /// False can also mean that the module is older than 4.17 and was not asked.
    /// </summary>
    public bool IsEuRegion() =>
        QuorDispatcherAndroid.IsAtLeast(QuorDispatcherAndroid.V4_17) && CallStatic<bool>(AndroidModule.Consent, Methods.IsEuRegion);

    public QuorRegion GetRegion()
    {
        // Unlike IsEuRegion, this throws on an old module instead of giving a default, so callers
        // need to be ready for the exception.
        if (!QuorDispatcherAndroid.IsAtLeast(QuorDispatcherAndroid.V4_18)) throw new NotSupportedException("GetRegion available only for 4.18+ module");
        var region = (QuorRegion)CallStatic<int>(AndroidModule.Consent, Methods.GetApplies);
        // Casting an unknown number to an enum succeeds in C#, so it is checked here: 2 gives
        // US_CA, while 7 gives Other.
        return Enum.IsDefined(region) ? region : QuorRegion.Other;
    }

    public void ShowTerms() => CallStatic(AndroidModule.Consent, Methods.ShowTerms);

    public void SendEventWithConsentParams(string eventId) => CallStatic(AndroidModule.Consent, Methods.SendEventWithConsentParams, eventId);

    public void AppSettingsPressed() { }

    public void AppSettingsAboutPressed() { }

    public QuorTrackingStatus GetTrackingStatus() => QuorTrackingStatus.not_determined;

    /// <summary>Whether the player's age is restricted. Only module version 4.2.2 supports this; false for all others.</summary>
    public bool IsAgeRestrictedUser() =>
        ApplicationUtils.CompareVersions(QuorDispatcherAndroid.ModuleVersion, QuorDispatcherAndroid.V4_2_2) == 0
        && CallStatic<bool>(AndroidModule.Consent, Methods.IsAgeRestrictedUser);

    /// <summary>
    /// Runs on the device's thread. A state message whose state can't be read matches no case and
    /// is dropped.
    /// </summary>
    private void OnMessage(string message, string data)
    {
        if (!NativeMessage.TryName(message, out Callbacks callback)) return;
        switch (callback)
        {
            case Callbacks.EConsent:
                // Counts as refused unless the message clearly says true; data that yields no
                // record gives false. It is read here, so the posted action carries a finished
                // value.
                bool accepted = NativeMessage.Read<ConsentState>(data)?.consent == true;
                LumenMainThreadDispatcher.EnqueueStatic(() => ConsentAccepted?.Invoke(accepted));
                break;
            case Callbacks.ELApplicationStateChanged when NativeMessage.TryState(data, out QuorAppState state):
                // Don't post this to the main thread: in the background, the next frame may be delayed for a long time.
                if (state == QuorAppState.background) AppStateChanged?.Invoke(state);
                else LumenMainThreadDispatcher.EnqueueStatic(() => AppStateChanged?.Invoke(state));
                break;
            case Callbacks.ELSessionStateChanged when NativeMessage.TryState(data, out QuorSessionState state):
                // The two states that end a session are raised at once, as the main thread may not
                // get another frame; their handlers must therefore cope with the device's thread.
                if (state is QuorSessionState.may_stop or QuorSessionState.stopped) SessionStateChanged?.Invoke(state);
                else LumenMainThreadDispatcher.EnqueueStatic(() => SessionStateChanged?.Invoke(state));
                break;
            case Callbacks.EContactSupport:
                ContactSupport?.Invoke();
                break;
            case Callbacks.EDeleteUserData:
                // The module learns that deletion is finished when the handler calls this action.
                // QuorAppController does so after its last listener has answered, or immediately
                // if it has none.
                RemoveUserData?.Invoke(() => CallStatic(AndroidModule.Consent, Methods.DeleteUserDataFinished));
                break;
        }
    }

    private sealed record ConsentState(bool consent);
}
