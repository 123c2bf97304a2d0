using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>Tells the tournament who plays, and of every chip that is earned.</summary>
public sealed class SlotsAppStateSender(QuorAppController app) : ISlotsAppStateSender
{
    private readonly string _quid = app.Quid;

    // The player stays the same as long as the program runs.
    event Action? ISlotsAppStateSender.OnAuthenticated { add { } remove { } }

    public event Action<int>? OnChipsReceived;

    public AuthUserInfo AuthUserInfo => new(_quid);

    public int ScoreGroup => 0;

    /// <returns>How many chips the player really got: none while there is no tournament.</returns>
    public int TryAddChips(int count)
    {
        if (!SlotsController.IsEnabled) return 0;
        var balance = SlotsController.Instance.BalanceController;
        int before = balance.ChipsCount;
        OnChipsReceived?.Invoke(count);
        return balance.ChipsCount - before;
    }
}
