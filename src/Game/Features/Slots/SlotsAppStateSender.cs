using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>Provides the player's id to the tournament, and reports the chips that the player earns.</summary>
public sealed class SlotsAppStateSender(QuorAppController app) : ISlotsAppStateSender
{
    private readonly string _quid = app.Quid;

    // Never raised, because the player's id doesn't change while the program is running.
    event Action? ISlotsAppStateSender.OnAuthenticated { add { } remove { } }

    public event Action<int>? OnChipsReceived;

    public AuthUserInfo AuthUserInfo => new(_quid);

    public int ScoreGroup => 0;

    /// <returns>The number of chips that were really added; 0 while there is no tournament.</returns>
    public int TryAddChips(int count)
    {
        if (!SlotsController.IsEnabled) return 0;
        var balance = SlotsController.Instance.BalanceController;
        int before = balance.ChipsCount;
        OnChipsReceived?.Invoke(count);
        return balance.ChipsCount - before;
    }
}
