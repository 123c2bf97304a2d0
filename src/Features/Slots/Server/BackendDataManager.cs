namespace Twinsight.Slots;

/// <summary>Saves the server's last answer, and the player to whom it belongs.</summary>
internal sealed class BackendDataManager(IDataProvider dataProvider)
{
    private const string TokenKey = "SlotsUserToken", ResponseKey = "SlotsSingleRequest", RequestKey = "SlotsSingleRequestInfo";

    /// <summary>The player to whom the saved answer belongs; empty when there is none.</summary>
    public string UserToken
    {
        get;
        set => dataProvider.SetValue(TokenKey, field = value);
    } = dataProvider.GetValue(TokenKey, "");

    /// <summary>The last accepted answer, completed with unchanged values from earlier ones.</summary>
    public BackendSingleResponse? SingleResponse
    {
        get;
        set => dataProvider.SetValue(ResponseKey, field = value);
    } = ReadResponse(dataProvider);

    /// <summary>The player's data that the server already has.</summary>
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

    /// <summary>Reads the saved answer. Drops it if it is damaged or its state is missing, because all later answers would seem to contradict it.</summary>
    private static BackendSingleResponse? ReadResponse(IDataProvider dataProvider) =>
        dataProvider.GetValue<BackendSingleResponse?>(ResponseKey, null) is { } saved && dataProvider.GetValue<LastRequestData?>(RequestKey, null) != null
            && (saved.IsForceKill || SingleResponseBuilder.IsValidFirstResponse(saved)) ? saved : null;
}

/// <summary>The last data that the server has accepted. The property names are part of the file format.</summary>
/// <param name="serverState">The state that the server sent with its last answer, and expects in the next request.</param>
public sealed record LastRequestData(string? username = null, int? timezone = null, int score_group = -1, string serverState = "");
