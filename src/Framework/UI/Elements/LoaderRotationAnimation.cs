namespace Twinsight.Framework.UI.Elements;

/// <summary>Rotates its node while it is visible, as a loading indicator.</summary>
/// <param name="cycleTime">The duration of a full turn in seconds.</param>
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

/// <summary>Stops tweens safely.</summary>
public static class UiTweenUtils
{
    /// <param name="complete">Whether to jump to the end of the tween first.</param>
    public static void SafeKill(Tween? tween, bool complete = false)
    {
        if (tween is not { IsActive: true }) return;
        if (complete) tween.Complete();
        tween.Stop();
    }
}
