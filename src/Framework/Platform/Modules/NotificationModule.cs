using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Saves scheduled notifications and shows those that become due while another window has the focus.</summary>
/// <remarks>Notifications that become due while the player is playing or the program is not running are dropped.</remarks>
internal sealed class NotificationModule : NativeModule
{
    private const string PlanKey = "device.notifications";

    // In the background the schedule is checked about once per second. Anything later than this was due earlier or while the computer was asleep.
    private static readonly TimeSpan MaxDelay = TimeSpan.FromMinutes(1);

    private readonly List<SystemNotification> _plan = ReadPlan();

    public NotificationModule()
    {
        // Desktop systems don't have separate notification settings for the channels of a program.
        AddAction<NotificationChannel>("RegisterChannel", _ => { });
        AddAction<SystemNotification>("SendNotification", notification =>
        {
            _plan.RemoveAll(other => other.Id == notification.Id);
            _plan.Add(notification);
            SavePlan();
        });
        AddAction("CancelAllNotifications", () =>
        {
            _plan.Clear();
            SavePlan();
        });
        App.Current.SteppedInBackground += ShowDue;
    }

    private static List<SystemNotification> ReadPlan()
    {
        string saved = App.Current.Preferences.GetText(PlanKey, "[]");
        try
        {
            return JsonSerializer.Deserialize<List<SystemNotification>>(saved, JsonFormat.Standard) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    private void SavePlan() => App.Current.Preferences.SetText(PlanKey, JsonSerializer.Serialize(_plan, JsonFormat.Standard));

    private void ShowDue()
    {
        var now = App.Current.Clock.UtcNow;
        for (int i = _plan.Count - 1; i >= 0; i--)
        {
            var due = _plan[i];
            var since = now - due.FireTime.ToUniversalTime();
            if (since < TimeSpan.Zero) continue;
            _plan.RemoveAt(i);
            SavePlan();
            if (since < MaxDelay) App.Current.Device.Notify(due.Title, due.Text, due.LargeIcon);
        }
    }
}
