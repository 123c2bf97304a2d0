/*
 * Keeps the player's consent in the preferences and reports it to the game and to other modules.
 * SubscribeOnConsentChanges starts the flow: a stored consent is reported at once, otherwise the
 * consent page opens and its answer arrives in Take. Take also receives the choices from the other
 * pages, saves an answer and passes it to SendConsent. That method queues EConsent for the game
 * and raises Accepted directly, so listeners must have subscribed by then.
 */
namespace Twinsight.Framework.Platform;

/// <summary>Asks the player for consent at each start until it is given, saves the answer, and opens the pages about privacy.</summary>
internal sealed class ConsentModule : NativeModule
{
    private const string ConsentKey = "device.consent", NoticeKey = "device.eprivacy_answered";
    private const int NoNotice = 2;

    private readonly NativeModules _nativeModules;
    private readonly IPlayerPanels _panels;

    /// <param name="events">The log for events that have only a name.</param>
    public ConsentModule(NativeModules nativeModules, PlatformSettings settings, IPlayerPanels panels, LocalLog events)
    {
        (_nativeModules, _panels) = (nativeModules, panels);
        AddAction("ConsentInit", () => { });
        AddAction("SubscribeOnConsentChanges", RequestConsent);
        AddFunction("HasConsent", () => IsGiven);
        AddAction("ShowTerms", () => panels.Open(PanelPage.Terms, Take));
        AddAction("ShowPrivacyPolicy", () => panels.Open(PanelPage.PrivacyPolicy, Take));
        AddAction("ShowPrivacyPreferences", () => panels.Open(IsGiven ? PanelPage.WithdrawConsent : PanelPage.RenewConsent, Take));
        AddAction("ShowPrivacySettings", () => panels.Open(PanelPage.PrivacyRights, Take));
        AddFunction("IsEuRegion", () => settings.Region == 1);
        AddFunction("GetApplies", () => settings.Region);
        AddFunction("IsAgeRestrictedUser", () => false);
        AddAction<string>("SendEventWithConsentParams", name =>
        {
            if (IsGiven) events.Write(name);
        });

        AddAction("SubscribeOnDeleteUserData", () => { });
        // The game saves its data again when it quits, so delete the files only after that.
        AddAction("DeleteUserDataFinished", () => LumenMainThreadDispatcher.EnqueueStatic(() =>
        {
            App.Current.Files.WipeAtEnd();
            App.Current.Quit();
        }));

        AddAction("SubscribeOnEPrivacyChange", () => { });
        // An answered notice overrides the setting: once the key holds 1, the result is 2 whatever
        // settings.EPrivacy says.
        AddFunction("IsEPrivacyNeedToShow", () => Preferences.GetInt(NoticeKey) == 1 ? NoNotice : settings.EPrivacy);
        AddAction("EPrivacyImpression", () => { });
        AddAction("EPrivacyAccept", MarkNoticeAnswered);
        AddAction("EPrivacySkip", MarkNoticeAnswered);
        AddAction("EPrivacySeeMore", () =>
        {
            // Opening the policy from the notice already counts as an answer, whatever the player
            // does on that page.
            MarkNoticeAnswered();
            panels.Open(PanelPage.PrivacyPolicy, Take);
        });
    }

    /// <summary>Raised when the player gives consent, and at each later start.</summary>
    public event Action? Accepted;

    /// <summary>
    /// Read from the preferences on each call, so a withdrawal takes effect at once for modules
    /// that check it, such as analytics.
    /// </summary>
    public bool IsGiven => Preferences.GetInt(ConsentKey) == 1;

    private static Preferences Preferences => App.Current.Preferences;

    private static void MarkNoticeAnswered() => Preferences.SetInt(NoticeKey, 1);

    private void RequestConsent()
    {
        if (IsGiven) SendConsent();
        else _panels.Open(PanelPage.Consent, Take);
    }

    private void Take(PanelChoice choice)
    {
        switch (choice)
        {
            case PanelChoice.Accept or PanelChoice.Refuse:
                // A refusal is stored as 0, which IsGiven treats like no answer, so the next
                // request opens the consent page again.
                Preferences.SetInt(ConsentKey, choice == PanelChoice.Accept ? 1 : 0);
                Preferences.Save();
                SendConsent();
                break;
            case PanelChoice.DeleteData:
                // This only tells the game. The wipe and the quit wait until the game calls
                // DeleteUserDataFinished.
                _nativeModules.Send("EDeleteUserData", "{}");
                break;
            case PanelChoice.ContactSupport:
                _nativeModules.Send("EContactSupport", "{}");
                break;
        }
    }

    private void SendConsent()
    {
        _nativeModules.Send("EConsent", IsGiven ? """{"consent":true}""" : """{"consent":false}""");
        // This can happen more than once in a run, for example when consent is withdrawn and given
        // again, so handlers must tolerate repeats.
        if (IsGiven) Accepted?.Invoke();
    }
}
