namespace Twinsight.Slots;

/// <summary>What is remembered of the server, and for whom.</summary>
internal sealed class BackendDataManager(IDataProvider dataProvider)
{
    private const string TokenKey = "SlotsUserToken", ResponseKey = "SlotsSingleRequest", RequestKey = "SlotsSingleRequestInfo";

    /// <summary>Whose answer it is; empty when there is none.</summary>
    public string UserToken
    {
        get;
        set => dataProvider.SetValue(TokenKey, field = value);
    } = dataProvider.GetValue(TokenKey, "");

    /// <summary>The last answer that was accepted, with what it left out.</summary>
    public BackendSingleResponse? SingleResponse
    {
        get;
        set => dataProvider.SetValue(ResponseKey, field = value);
    } = ReadResponse(dataProvider);

    /// <summary>What the server knows of the player.</summary>
    public LastRequestData? LastRequestData
    {
        get;
        set => dataProvider.SetValue(RequestKey, field = value);
    } = dataProvider.GetValue<LastRequestData?>(RequestKey, null);

    public void Clear()
    {
        (UserToken, SingleResponse, LastRequestData) = ("", null, null);
        dataProvider.ForceSave();
    }

    /// <summary>What is damaged, or lacks the state that belongs to it, is forgotten: every later tournament would seem to contradict it.</summary>
    private static BackendSingleResponse? ReadResponse(IDataProvider dataProvider) =>
        dataProvider.GetValue<BackendSingleResponse?>(ResponseKey, null) is { } saved && dataProvider.GetValue<LastRequestData?>(RequestKey, null) != null
            && (saved.IsForceKill || SingleResponseBuilder.IsValidFirstResponse(saved)) ? saved : null;
}

/// <summary>What the server has accepted last. It is saved under these names.</summary>
/// <param name="serverState">What it said about where it stands with the player, and wants to hear again.</param>
public sealed record LastRequestData(string? username = null, int? timezone = null, int score_group = -1, string serverState = "");
