/*
 * Two tweens run side by side: _steps counts whole seconds and updates the text, while _ring moves
 * the bar smoothly to full. Play sets the values and, on an active node that isn't playing yet,
 * starts both; AdvanceSecond stops them when the count reaches the total. Disabling the node stops
 * the tweens but leaves IsPlay set, so enabling it starts them again from the last counted second.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>Counts seconds up to a total, while a ring fills and shows the elapsed seconds.</summary>
public sealed class ProgressBarAnimation(RoundedProgressBar target) : Component
{
    private Tween? _steps, _ring;
    private int _currentSeconds, _totalSeconds;
    /// <summary>
    /// The ring's latest fraction, from which UpdateMaximumValue continues.
    /// </summary>
    private float _currentSubAnimationValue;

    /// <summary>Raised after each second with the number of seconds now shown.</summary>
    public event Action<int>? OnCurrentSeconds;

    public bool IsPlay { get; private set; }

    public void Play(int totalSeconds, int startSeconds)
    {
        (_totalSeconds, _currentSeconds) = (totalSeconds, startSeconds);
        target.SetProgressValue((float)startSeconds / totalSeconds);
        target.SetTextValue($"{startSeconds}");
        if (!IsPlay && Node.ActiveInTree) Start();
    }

    public void Stop()
    {
        IsPlay = false;
        StopTweens();
    }

    public void UpdateCurrentValue(int currentSeconds)
    {
        _currentSeconds = currentSeconds;
        StartRing((float)currentSeconds / _totalSeconds, _totalSeconds);
    }

    /// <summary>Extends the total; a total that isn't larger is ignored.</summary>
    public void UpdateMaximumValue(int totalSeconds)
    {
        if (totalSeconds <= _totalSeconds) return;
        // The ring keeps its place and gets the rest of the new total to fill up: at 0.5 of 10
        // seconds, a new total of 20 leaves 20 - 5 = 15 seconds.
        float seconds = totalSeconds - _currentSubAnimationValue * _totalSeconds;
        _totalSeconds = totalSeconds;
        StartRing(_currentSubAnimationValue, seconds);
    }

    protected override void OnEnable()
    {
        if (IsPlay) Start();
    }

    protected override void OnDisable() => StopTweens();

    private void Start()
    {
        StopTweens();
        IsPlay = true;
        _steps = new Sequence(this).Interval(1).Call(AdvanceSecond).Loop().InRealTime();
        StartRing((float)_currentSeconds / _totalSeconds, _totalSeconds);
    }

    private void StartRing(float from, float seconds)
    {
        if (!IsPlay) return;
        _ring?.Stop();
        _ring = Tween.Value(from, 1, seconds, value =>
        {
            _currentSubAnimationValue = value;
            target.SetProgressValue(value);
        }, this).Ease(Easing.Linear);
    }

    private void AdvanceSecond()
    {
        _currentSeconds++;
        OnCurrentSeconds?.Invoke(_currentSeconds);
        target.SetTextValue($"{_currentSeconds}");
        // Compared after the event, so a listener that raises the total in its handler keeps the
        // count running.
        if (_currentSeconds == _totalSeconds) Stop();
    }

    private void StopTweens()
    {
        _steps?.Stop();
        _ring?.Stop();
    }
}
