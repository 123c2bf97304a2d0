using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Opens the support desk, sends it information about the player, and provides the number of unread answers.</summary>
[ELog("[zendesk]")]
public class QuorZendesk
{
    /// <summary>The support desk's id for the field with the player's A/B groups.</summary>
    private const long AbGroupsKey = 360009076018;

    private readonly OrderedDictionary<string, string> _customKeys = [];
    private QuorZendeskAndroid? _implementation;

    /// <summary>Raised with the new <see cref="MessagesCount"/> each time the support desk has reported it.</summary>
    public event Action<int>? UpdateMessagesCount;

    /// <summary>The last known number of unread messages.</summary>
    public int MessagesCount { get; private set; }

    public void Initialize(IQuorAbController abController)
    {
        if (_implementation != null) return;
        _implementation = PersistentNode.CreateWith<QuorZendeskAndroid>(nameof(QuorZendesk));
        _implementation.UpdateMessagesCount += OnMessagesCount;
        SetAbGroups(abController.ActualGroups);
        abController.ActualGroupsUpdated += SetAbGroups;
        RequestUnreadMessagesCount();
    }

    /// <summary>Sets a field that is sent with the player's messages. The key is the support desk's id for the field.</summary>
    public void SetCustomParameter(string key, string value) => _customKeys[key] = value;

    public void SetAbGroups(IReadOnlyList<string>? groups) =>
        SetCustomParameter(AbGroupsKey.ToString(CultureInfo.InvariantCulture), string.Join(',', groups ?? []));

    /// <summary>Opens the player's messages to the support desk.</summary>
    public void ShowUserTickets() => _implementation?.ShowUserTickets(WriteFields());

    public void ShowHelpCenter() => _implementation?.ShowHelpCenter(WriteFields());

    public void RequestUnreadMessagesCount() => _implementation?.RequestUnreadMessagesCount();

    // The fields keep the order in which they were first set.
    private string WriteFields() => JsonSerializer.Serialize(_customKeys, JsonFormat.Standard);

    private void OnMessagesCount(int count)
    {
        MessagesCount = count;
        UpdateMessagesCount?.Invoke(count);
    }
}
