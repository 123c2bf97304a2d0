namespace Twinsight.Game;

/// <summary>The game's support desk. It opens when the player asks for help on one of the device's pages.</summary>
public sealed class QuorZendeskTws : QuorZendesk
{
    // The id of the support desk's field for the player's id.
    private const string QuidKey = "360012974318";

    public QuorZendeskTws(IQuorAbController abController)
    {
        Initialize(abController);
        SetCustomParameter(QuidKey, QuorAppControllerTws.Instance.Quid);
    }

    // The event is raised on the device's thread, but windows must be opened on the main thread.
    public void Initialize() => QuorAppControllerTws.Instance.ContactSupport += () => LumenMainThreadDispatcher.EnqueueStatic(ShowUserTickets);
}
