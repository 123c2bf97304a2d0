namespace Twinsight.Slots;

/// <summary>Counts down to the end of a tournament, by the server's clock.</summary>
/// <param name="say">Called with the remaining time as text.</param>
public sealed class CountDownTimer(Action<Words> say) : Component
{
    private long? _targetTime;

    /// <param name="targetTime">The end in Unix seconds.</param>
    public void StartTimer(long targetTime)
    {
        _targetTime = targetTime;
        if (IsActive) OnEnable();
    }

    public void StopTimer()
    {
        _targetTime = null;
        StopRoutines();
        ShowTime(0);
    }

    // The countdown stops while the node is hidden, so restart it.
    protected override void OnEnable()
    {
        StopRoutines();
        if (_targetTime is { } target) Run(CountDown(target));
    }

    private IEnumerator<Wait> CountDown(long targetTime)
    {
        while (true)
        {
            long left = Math.Max(0, targetTime - SlotsController.Instance.EventController.TimeNow);
            ShowTime(left);
            if (left == 0) yield break;
            // Wait for the clock's next full second. Waiting a whole second each time would skip some numbers.
            yield return Wait.RealSeconds(1 - App.Current.Clock.UtcNow.TimeOfDay.TotalSeconds % 1);
        }
    }

    private void ShowTime(long seconds) => say(Words.Plain(SlotsLocalizationController.FormatTime(TimeSpan.FromSeconds(seconds))));
}
