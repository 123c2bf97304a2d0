using System.Globalization;
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Calls the support desk through the device's modules. They send their answers to this component, by the name of its node.</summary>
public sealed class QuorZendeskAndroid : Component, INativeTarget
{
    private bool _isRequested;

    /// <summary>Raised with the number of unread messages.</summary>
    public event Action<int>? UpdateMessagesCount;

    /// <param name="json">The fields to send with the player's messages.</param>
    public void ShowUserTickets(string json) => Show("ShowUserTickets", json);

    public void ShowHelpCenter(string json) => Show("ShowHelpCenter", json);

    /// <summary>Requests the number of unread messages. Has no effect while an earlier request is running.</summary>
    public void RequestUnreadMessagesCount()
    {
        if (_isRequested) return;
        _isRequested = true;
        CallStatic(AndroidModule.LumenUtils, "CheckTicketsInZendeskFromLumen", Node.Name, nameof(OnUnreadMessagesCount));
    }

    void INativeTarget.Call(string method, string text)
    {
        if (method == nameof(OnUnreadMessagesCount)) OnUnreadMessagesCount(text);
    }

    private void Show(string method, string json)
    {
        // The player may read messages there, so allow a new request.
        _isRequested = false;
        CallStatic(AndroidModule.LumenUtils, method, json);
    }

    private void OnUnreadMessagesCount(string countText)
    {
        _isRequested = false;
        if (int.TryParse(countText, CultureInfo.InvariantCulture, out int count) && count != -1) UpdateMessagesCount?.Invoke(count);
    }
}
