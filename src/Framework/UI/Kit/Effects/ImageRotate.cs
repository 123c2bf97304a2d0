namespace Twinsight.Framework.UI.Kit;

/// <summary>Turns its node clockwise, steadily and for ever.</summary>
/// <param name="delayRotate">Seconds for a full turn.</param>
public sealed class ImageRotate(float delayRotate) : Component
{
    protected override void OnStart() => Node.RotationBy(-360, delayRotate).Ease(Easing.Linear).Loop();
}
