namespace Twinsight.Game;

/// <summary>The game's support desk: it knows who the player is, and opens when a page of the device is asked for help.</summary>
public sealed class QuorZendeskTws : QuorZendesk
{
    // The desk's number for the field with the player's id.
    private const string QuidKey = "360012974318";

    public QuorZendeskTws(IQuorAbController abController)
    {
        Initialize(abController);
        SetCustomParameter(QuidKey, QuorAppControllerTws.Instance.Quid);
    }

    // The device asks on its own thread, and what opens is a window of the game.
    public void Initialize() => QuorAppControllerTws.Instance.ContactSupport += () => LumenMainThreadDispatcher.EnqueueStatic(ShowUserTickets);
}
