namespace Twinsight.Game;

/// <summary>The player's hints in the picture-pieces game.</summary>
public sealed class PlayerData
{
    private const string StartHintsKey = "start_value_received";

    private readonly PlayerDataContainer _data = BinaryDataManager.GetPlayerDataContainer();

    /// <summary>Raised with the new number of hints.</summary>
    public event Action<int>? OnAvailableHintsCount;

    public int HintsCount
    {
        get => Player.HintsCount;
        set
        {
            Player.HintsCount = value;
            BinaryDataManager.SetPlayerDataContainer(_data);
            OnAvailableHintsCount?.Invoke(value);
        }
    }

    private SyncPlayerDataModel Player => _data.SyncPlayerData ??= new SyncPlayerDataModel();

    /// <summary>Gives the player the initial hints, once.</summary>
    public void AddStartHints(int count)
    {
        var saved = App.Current.Preferences;
        if (saved.Has(StartHintsKey)) return;
        HintsCount = count;
        saved.SetInt(StartHintsKey, 1);
    }
}
