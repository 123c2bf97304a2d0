namespace Twinsight.Slots;

/// <summary>Counts down to the end of a tournament, on the server's clock.</summary>
/// <param name="say">Shows how much time is left.</param>
public sealed class CountDownTimer(Action<Words> say) : Component
{
    private long? _targetTime;

    /// <param name="targetTime">In Unix seconds.</param>
    public void StartTimer(long targetTime)
    {
        _targetTime = targetTime;
        if (IsWorking) OnEnable();
    }

    public void StopTimer()
    {
        _targetTime = null;
        StopRoutines();
        Say(0);
    }

    // Whoever was hidden goes on counting when he is seen again.
    protected override void OnEnable()
    {
        StopRoutines();
        if (_targetTime is { } target) Run(Counting(target));
    }

    private IEnumerator<Wait> Counting(long targetTime)
    {
        while (true)
        {
            long left = Math.Max(0, targetTime - SlotsController.Instance.EventController.TimeNow);
            Say(left);
            if (left == 0) yield break;
            // Until the clock's next second: after a whole one each time, some numbers would be left out.
            yield return Wait.RealSeconds(1 - App.Current.Clock.UtcNow.TimeOfDay.TotalSeconds % 1);
        }
    }

    private void Say(long seconds) => say(Words.Plain(SlotsLocalizationController.FormatTime(TimeSpan.FromSeconds(seconds))));
}
