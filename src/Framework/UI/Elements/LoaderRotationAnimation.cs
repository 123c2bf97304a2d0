namespace Twinsight.Framework.UI.Elements;

/// <summary>Lets something turn for as long as it is seen, to say that the player has to wait.</summary>
/// <param name="cycleTime">Seconds for a full turn.</param>
public sealed class LoaderRotationAnimation(float cycleTime = 1.2f) : Component
{
    private Tween? _turn;

    protected override void OnEnable()
    {
        _turn?.Stop();
        Node.Rotation = 0;
        _turn = Node.RotationBy(-360, cycleTime).Ease(Easing.Linear).Loop().InRealTime();
    }

    protected override void OnDisable() => _turn?.Stop();
}

/// <summary>Stops tweens that may have ended by themselves.</summary>
public static class UiTweenUtils
{
    /// <param name="complete">Whether the tween jumps to its end first.</param>
    public static void SafeKill(Tween? tween, bool complete = false)
    {
        if (tween is not { IsActive: true }) return;
        if (complete) tween.Complete();
        tween.Stop();
    }
}
