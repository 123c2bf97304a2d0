namespace Twinsight.Game;

/// <summary>The window after the first and the second level of a day.</summary>
public sealed class WinDcStagesWindowController : AbstractWindowController<WinDcStagesWindowView>
{
    public override string ScreenId => "WinScreenDC";

    protected override void OnSubscribe() { }
}

/// <summary>What a player sees of the window after a day's level.</summary>
public sealed class WinDcStagesWindowView : AbstractWindowView
{
    public static WinDcStagesWindowView Build(Node window) => new();
}
