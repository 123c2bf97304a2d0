namespace Twinsight.Game;

/// <summary>The game's one app controller.</summary>
public sealed class QuorAppControllerTws : QuorAppController
{
    private QuorAppControllerTws() { }

    /// <summary>All are there who want to hear of sessions; until then these wait.</summary>
    public Moment GameBuilt { get; } = new();

    /// <summary>Made when it is first needed.</summary>
    public static QuorAppControllerTws Instance => GetInstance<QuorAppControllerTws>() ?? new QuorAppControllerTws();

    protected override void OnSessionStateChanged(QuorSessionState state) => GameBuilt.Then(() => base.OnSessionStateChanged(state));
}
