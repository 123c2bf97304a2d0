namespace Twinsight.Slots;

/// <summary>Counts down to the end of a tournament, on the server's clock.</summary>
/// <param name="say">Shows how much time is left.</param>
public sealed class CountDownTimer(Action<Words> say) : Component
{
    private Routine? _running;

    /// <param name="targetTime">In Unix seconds.</param>
    public void StartTimer(long targetTime)
    {
        _running?.Stop();
        _running = Run(Counting(targetTime));
    }

    public void StopTimer()
    {
        _running?.Stop();
        Say(0);
    }

    private IEnumerator<Wait> Counting(long targetTime)
    {
        while (true)
        {
            long left = Math.Max(0, targetTime - SlotsController.Instance.EventController.TimeNow);
            Say(left);
            if (left == 0) yield break;
            yield return Wait.RealSeconds(1);
        }
    }

    private void Say(long seconds) => say(Words.Plain(SlotsTexts.FormatTime(TimeSpan.FromSeconds(seconds))));
}
