namespace Twinsight.Game;

/// <summary>The game's one app controller.</summary>
public sealed class QuorAppControllerTws : QuorAppController
{
    private QuorAppControllerTws() { }

    /// <summary>Made when it is first needed.</summary>
    public static QuorAppControllerTws Instance => GetInstance<QuorAppControllerTws>() ?? new QuorAppControllerTws();
}
