using System.Globalization;
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Asks the device's modules for the support desk. They answer by the name of this component's node.</summary>
public sealed class QuorZendeskAndroid : Component, INativeTarget
{
    private bool _isRequested;

    /// <summary>Raised with the number of unread messages, when the desk knows it.</summary>
    public event Action<int>? UpdateMessagesCount;

    /// <param name="json">The fields of what the player will write.</param>
    public void ShowUserTickets(string json) => Show("ShowUserTickets", json);

    public void ShowHelpCenter(string json) => Show("ShowHelpCenter", json);

    /// <summary>Without effect while an answer is on its way.</summary>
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
        // The player may read the messages there, so they can be counted anew.
        _isRequested = false;
        CallStatic(AndroidModule.LumenUtils, method, json);
    }

    private void OnUnreadMessagesCount(string countText)
    {
        _isRequested = false;
        if (int.TryParse(countText, CultureInfo.InvariantCulture, out int count) && count != -1) UpdateMessagesCount?.Invoke(count);
    }
}
