namespace Twinsight.Game;

/// <summary>Provides the number of unread messages from the support, and tells the top screen when it changes.</summary>
public sealed class ZendeskHelper : IDisposable
{
    private const double UpdateSeconds = 5;

    private readonly QuorZendeskTws _zendesk;
    private readonly QuorAppController _app;
    private Action<int>? _changed;
    private Routine? _requests;
    private int _current;
    private bool _hasFocus = true;

    public ZendeskHelper(QuorZendeskTws zendesk, QuorvaneUtils utils)
    {
        (_zendesk, _app) = (zendesk, utils.AppController);
        zendesk.RequestUnreadMessagesCount();
    }

    /// <summary>The last known number of unread messages. After it was read here, only a different number is reported.</summary>
    public int CountUnreadMessages => _current = Math.Max(0, _zendesk.MessagesCount);

    public void ShowHelpCenter() => _zendesk.ShowHelpCenter();

    public void ShowUserTickets() => _zendesk.ShowUserTickets();

    /// <summary>Requests the number regularly and calls back after each change, until <see cref="Reset"/>. A new callback replaces the previous one.</summary>
    public void ObserveUnreadMessages(Action<int> changed)
    {
        StopObserving();
        _changed = changed;
        _zendesk.UpdateMessagesCount += OnUpdateMessagesCount;
        _app.LumenFocusChanged += OnFocusChanged;
        _requests = App.Current.Routines.Run(RequestRegularly());
    }

    public void Reset()
    {
        StopObserving();
        _current = 0;
    }

    public void Dispose() => StopObserving();

    private void StopObserving()
    {
        _changed = null;
        _zendesk.UpdateMessagesCount -= OnUpdateMessagesCount;
        _app.LumenFocusChanged -= OnFocusChanged;
        _requests?.Stop();
    }

    private IEnumerator<Wait> RequestRegularly()
    {
        while (true)
        {
            if (_hasFocus) _zendesk.RequestUnreadMessagesCount();
            yield return Wait.RealSeconds(UpdateSeconds);
        }
    }

    private void OnFocusChanged(bool hasFocus)
    {
        _hasFocus = hasFocus;
        if (hasFocus) _zendesk.RequestUnreadMessagesCount();
    }

    private void OnUpdateMessagesCount(int count)
    {
        // The support returns -1 if the number is unknown.
        if (count < 0 || count == _current) return;
        _current = count;
        _changed?.Invoke(count);
    }
}
