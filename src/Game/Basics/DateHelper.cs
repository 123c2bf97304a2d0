namespace Twinsight.Game;

/// <summary>Knows the player's date, and notices when a day begins while the game runs.</summary>
public sealed class DateHelper
{
    private DateTime _today;

    /// <summary>Raised in the first frame of a day.</summary>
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
