namespace Twinsight.Game;

/// <summary>The app controller of this game; there is one instance per app.</summary>
public sealed class QuorAppControllerTws : QuorAppController
{
    private QuorAppControllerTws() { }

    /// <summary>Set when all services that handle session events exist. Session events are held back until then.</summary>
    public OneTimeEvent GameBuilt { get; } = new();

    /// <summary>The app controller, created on first use.</summary>
    public static QuorAppControllerTws Instance => GetInstance<QuorAppControllerTws>() ?? new QuorAppControllerTws();

    protected override void OnSessionStateChanged(QuorSessionState state) => GameBuilt.Then(() => base.OnSessionStateChanged(state));
}
