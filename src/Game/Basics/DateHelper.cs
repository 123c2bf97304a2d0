namespace Twinsight.Game;

/// <summary>Provides the player's local time and raises an event when the date changes while the game is running.</summary>
public sealed class DateHelper
{
    private DateTime _today;

    /// <summary>Raised in the first frame of a new day.</summary>
    public event Action? DateChanged;

    public static DateTime Now => App.Current.Clock.LocalNow;

    public void Initialize() => _today = Now.Date;

    public void Tick()
    {
        var today = Now.Date;
        if (today == _today) return;
        _today = today;
        DateChanged?.Invoke();
    }
}
