namespace Twinsight.Framework.UI.Look;

/// <summary>The ways in which elements move where a screen has no idea of its own.</summary>
public static class Motion
{
    private const float BreathScale = 1.03f, BreathSeconds = 1.2f;

    /// <summary>Lets a play button that waits for the player grow and shrink a little; stop the tween when it is used.</summary>
    public static Tween Breathe(Node button) => button.ScaleTo(BreathScale, BreathSeconds).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack);

    /// <summary>The same for a button that others take the place of meanwhile.</summary>
    /// <param name="scale">Told the size in every frame.</param>
    public static Tween Breathe(Action<float> scale, Component owner) =>
        Tween.Value(1, BreathScale, BreathSeconds, scale, owner).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack);
}
