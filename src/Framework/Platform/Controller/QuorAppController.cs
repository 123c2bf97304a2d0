/*
 * Gives the game a single entry point for consent, sessions, ids and privacy pages, and passes
 * nearly all the work to a device implementation that Initialize creates. Calls go down through
 * the Implementation property, which throws until then; events come back up through overridable
 * On... methods on whichever thread the device side raised them. Deleting the player's data is the
 * one flow with state of its own: a counter under a lock joins the listeners' answers into one
 * reply.
 */
namespace Twinsight.Framework.Platform;

/// <summary>Provides the player's consent, sessions, ids and privacy pages to the game.</summary>
/// <remarks>Call <see cref="Initialize"/> before anything else. Event listeners can be added earlier.</remarks>
public class QuorAppController : IQuorAppController, IQuorAppControllerImpl
{
    private static readonly PerApp<QuorAppController> Existing = new();

    private readonly EPrivacy _ePrivacy = new();
    private readonly Lock _removal = new();
    private IQuorAppControllerImpl? _implementation;
    private int _removeUserDataListeners;
    private Action? _userDataRemoved;

    public QuorAppController()
    {
        // The exception carries the runtime type, so a second controller of a derived class is
        // reported under the derived name.
        if (Existing.Value != null) throw new QuorMultipleControllerException(GetType());
        Existing.Value = this;
    }

    public event Action<bool>? LumenFocusChanged;
    public event Action<bool>? ConsentAccepted;
    public event Action? ConsentShown;
    public event Action<QuorAppState>? AppStateChanged;
    public event Action<QuorSessionState>? SessionStateChanged;
    public event Action<string>? QuidUpdated;
    public event Action? ContactSupport;
    public event RemoveUserDataEvent? RemoveUserData;

    public static QuorAppController? ExistingInstance => Existing.Value;

    public IEPrivacy EPrivacy => _ePrivacy;

    public int SessionNumber => Implementation.SessionNumber;

    public DateTime InstallDate => Implementation.InstallDate;

    public string Quid
    {
        get => Implementation.Quid;
        set => Implementation.Quid = value;
    }

    public string Qaid => Implementation.Qaid;

    public string InstallationId => Implementation.InstallationId;

    public string AdvertisingId => Implementation.AdvertisingId;

    private IQuorAppControllerImpl Implementation =>
        _implementation ?? throw new InvalidOperationException("The app controller can't be used yet: call Initialize first.");

    /// <summary>
    /// Returns null in two cases: no controller exists yet, or the existing one is not a T.
    /// </summary>
    public static T? GetInstance<T>() where T : QuorAppController => ExistingInstance as T;

    public void Initialize()
    {
        if (_implementation != null) return;
        // The field is set before the device starts, because QuorAppControllerAndroid raises
        // ConsentShown inside its Initialize, and a handler that reads a property here would
        // otherwise get the exception. The handlers below are attached first for the same reason.
        var device = _implementation = GetImplementation();
        device.ConsentAccepted += OnConsentAccepted;
        device.ConsentShown += () => ConsentShown?.Invoke();
        device.SessionStateChanged += OnSessionStateChanged;
        device.AppStateChanged += OnAppStateChanged;
        device.RemoveUserData += OnRemoveUserData;
        device.ContactSupport += OnContactSupport;
        device.QuidUpdated += OnQuidUpdated;
        device.Initialize();
        _ePrivacy.Initialize();
    }

    public bool IsConsentAccepted() => Implementation.IsConsentAccepted();

    public void ShowPrivacyRights() => Implementation.ShowPrivacyRights();

    public void ShowPrivacyPolicy() => Implementation.ShowPrivacyPolicy();

    public void ShowPrivacyPreferences() => Implementation.ShowPrivacyPreferences();

    public bool IsEuRegion() => Implementation.IsEuRegion();

    public QuorRegion GetRegion() => Implementation.GetRegion();

    public void ShowTerms() => Implementation.ShowTerms();

    public void SendEventWithConsentParams(string eventId) => Implementation.SendEventWithConsentParams(eventId);

    public void AppSettingsPressed() => Implementation.AppSettingsPressed();

    public void AppSettingsAboutPressed() => Implementation.AppSettingsAboutPressed();

    public QuorTrackingStatus GetTrackingStatus() => Implementation.GetTrackingStatus();

    public bool IsAgeRestrictedUser() => Implementation.IsAgeRestrictedUser();

    /// <summary>
    /// Called once, from Initialize. An override also replaces the focus watch, and since a derived
    /// class can't raise LumenFocusChanged itself, that event then stays silent unless the override
    /// calls the base method.
    /// </summary>
    protected virtual IQuorAppControllerImpl GetImplementation()
    {
        var node = PersistentNode.Create(nameof(QuorAppController));
        node.Add(new FocusWatch(focused => LumenFocusChanged?.Invoke(focused)));
        return node.Add<QuorAppControllerAndroid>();
    }

    /// <summary>
    /// An override of this or the similar methods below must call the base method, or the public
    /// event is no longer raised.
    /// </summary>
    protected virtual void OnConsentAccepted(bool accepted) => ConsentAccepted?.Invoke(accepted);

    protected virtual void OnAppStateChanged(QuorAppState state) => AppStateChanged?.Invoke(state);

    protected virtual void OnSessionStateChanged(QuorSessionState state) => SessionStateChanged?.Invoke(state);

    protected virtual void OnContactSupport() => ContactSupport?.Invoke();

    protected virtual void OnQuidUpdated(string userId) => QuidUpdated?.Invoke(userId);

    /// <summary>Asks all listeners to delete their data, and calls <paramref name="done"/> once when the last one has finished.</summary>
    protected virtual void OnRemoveUserData(Action done)
    {
        if (RemoveUserData is not { } listeners)
        {
            done();
            return;
        }
        // The counter has to be complete before the first listener runs, because a listener may
        // finish at once and call back from within its own call. The count and the call use the
        // same captured list, so a listener added meanwhile changes neither.
        lock (_removal)
        {
            _userDataRemoved = done;
            _removeUserDataListeners = listeners.GetInvocationList().Length;
        }
        listeners(OnUserDataRemoved);
    }

    private void OnUserDataRemoved()
    {
        Action? done = null;
        lock (_removal)
        {
            // With three listeners the counter goes 3, 2, 1, 0, and only the step to 0 takes the
            // callback out. A surplus call takes it to -1 and does nothing.
            if (--_removeUserDataListeners == 0) (done, _userDataRemoved) = (_userDataRemoved, null);
        }
        // Called outside the lock, so that the callback can take its time or start another request
        // without holding up other threads.
        done?.Invoke();
    }

    private sealed class FocusWatch(Action<bool> changed) : Component
    {
        protected override void OnFocus(bool focused) => changed(focused);
    }
}
