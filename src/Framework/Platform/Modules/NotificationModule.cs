using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Keeps the notices that are to come, and lets the system show those that come due while the player is in another window.</summary>
/// <remarks>Whoever plays needs none, and when the program does not run nobody shows any: those are dropped.</remarks>
internal sealed class NotificationModule : NativeModule
{
    private const string PlanKey = "device.notifications";

    // In the background the plan is looked at every second or so. What is later came due before that, or while the computer slept.
    private static readonly TimeSpan Late = TimeSpan.FromMinutes(1);

    private readonly List<SystemNotification> _plan = ReadPlan();

    public NotificationModule()
    {
        // A desktop's settings list programs, not their kinds of notices.
        Do<NotificationChannel>("RegisterChannel", _ => { });
        Do<SystemNotification>("SendNotification", notification =>
        {
            _plan.RemoveAll(other => other.Id == notification.Id);
            _plan.Add(notification);
            SavePlan();
        });
        Do("CancelAllNotifications", () =>
        {
            _plan.Clear();
            SavePlan();
        });
        App.Current.Rested += ShowDue;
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
            if (since < Late) App.Current.Device.Notify(due.Title, due.Text, due.LargeIcon);
        }
    }
}
