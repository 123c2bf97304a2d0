using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Opens the support desk, tells it who asks, and knows how many of its answers the player has not read.</summary>
[ELog("[zendesk]")]
public class QuorZendesk
{
    /// <summary>The desk's number for the field with the player's A/B groups.</summary>
    private const long AbGroupsKey = 360009076018;

    private readonly OrderedDictionary<string, string> _customKeys = [];
    private QuorZendeskAndroid? _implementation;

    /// <summary>Raised with <see cref="MessagesCount"/> whenever the desk has answered.</summary>
    public event Action<int>? UpdateMessagesCount;

    /// <summary>Unread messages, as far as is known.</summary>
    public int MessagesCount { get; private set; }

    public void Initialize(IQuorAbController abController)
    {
        if (_implementation != null) return;
        _implementation = LastingNode.With<QuorZendeskAndroid>(nameof(QuorZendesk));
        _implementation.UpdateMessagesCount += OnMessagesCount;
        SetAbGroups(abController.ActualGroups);
        abController.ActualGroupsUpdated += SetAbGroups;
        RequestUnreadMessagesCount();
    }

    /// <summary>Sets a field of what the player will write, by the desk's number for it.</summary>
    public void SetCustomParameter(string key, string value) => _customKeys[key] = value;

    public void SetAbGroups(IReadOnlyList<string>? groups) =>
        SetCustomParameter(AbGroupsKey.ToString(CultureInfo.InvariantCulture), string.Join(',', groups ?? []));

    /// <summary>Opens what the player has written, for more.</summary>
    public void ShowUserTickets() => _implementation?.ShowUserTickets(WriteFields());

    public void ShowHelpCenter() => _implementation?.ShowHelpCenter(WriteFields());

    public void RequestUnreadMessagesCount() => _implementation?.RequestUnreadMessagesCount();

    // In the order in which the fields were first set.
    private string WriteFields() => JsonSerializer.Serialize(_customKeys, JsonFormat.Standard);

    private void OnMessagesCount(int count)
    {
        MessagesCount = count;
        UpdateMessagesCount?.Invoke(count);
    }
}
