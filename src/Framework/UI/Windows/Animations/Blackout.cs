namespace Twinsight.Framework.UI.Animations;

/// <summary>Lets a dark layer come and go with a transition; its own transparency stays what it was.</summary>
internal static class Blackout
{
    /// <param name="staysOn">Whether it is still there after it has come.</param>
    public static void Fade(Graphic layer, QuorTransitionType type, float duration, Func<float, float> curve, bool staysOn = false)
    {
        if (type is not (QuorTransitionType.Forward or QuorTransitionType.Back)) throw new ArgumentOutOfRangeException(nameof(type), type, null);
        bool comes = type == QuorTransitionType.Forward;
        float alpha = layer.Color.Alpha / 255f;
        layer.Node.Active = true;
        layer.AlphaTo(comes ? alpha : 0, duration).From(comes ? 0 : alpha).Ease(curve).InRealTime().OnEnd(() =>
        {
            if (!comes) layer.Color = layer.Color.WithAlpha((byte)(alpha * 255 + 0.5f));
            layer.Node.Active = comes && staysOn;
        });
    }
}
