/*
 * Turns focus changes into application and session messages for the game. LifecycleInit subscribes
 * to consent and focus; the first acceptance starts a session, and ChangeFocus later pauses,
 * resumes or replaces it. The session number lives in the preferences, so it keeps counting across
 * runs.
 */
namespace Twinsight.Framework.Platform;

/// <summary>Tells the game when it goes to the background or foreground, and when a session starts or ends.</summary>
internal sealed class LifecycleModule : NativeModule
{
    private const string SessionKey = "device.session";

    /// <summary>
    /// An absence of 29 minutes continues the session; one of exactly 30 minutes ends it.
    /// </summary>
    private static readonly TimeSpan LongAbsence = TimeSpan.FromMinutes(30);

    private readonly NativeModules _nativeModules;
    private bool _hasSession;
    private DateTime _left;

    public LifecycleModule(NativeModules nativeModules, ConsentModule consent)
    {
        _nativeModules = nativeModules;
        AddAction("LifecycleInit", () =>
        {
            // Accepted is not replayed, so LifecycleInit must run before consent is reported, or
            // the session misses its start.
            consent.Accepted += EnsureStarted;
            nativeModules.FocusChanged += ChangeFocus;
        });
        AddFunction("GetCurrentSessionId", () => App.Current.Preferences.GetInt(SessionKey));
    }

    private void EnsureStarted()
    {
        if (!_hasSession) Start();
    }

    private void Start()
    {
        _hasSession = true;
        App.Current.Preferences.SetInt(SessionKey, App.Current.Preferences.GetInt(SessionKey) + 1);
        SendSessionState("started");
    }

    private void ChangeFocus(bool focused)
    {
        _nativeModules.Send("ELApplicationStateChanged", focused ? """{"state":"foreground"}""" : """{"state":"background"}""");
        if (!_hasSession) return;
        var now = App.Current.Clock.UtcNow;
        if (!focused)
        {
            _left = App.Current.LastActive;
            SendSessionState("may_stop");
        }
        else if (now - _left < LongAbsence)
        {
            SendSessionState("merged");
        }
        else
        {
            // Sent before Start raises the number, so "stopped" carries the old id: 4 stops, then
            // 5 starts.
            SendSessionState("stopped");
            Start();
        }
    }

    private void SendSessionState(string state) =>
        _nativeModules.Send("ELSessionStateChanged", $$"""{"state":"{{state}}","id":{{App.Current.Preferences.GetInt(SessionKey)}}}""");
}
