/*
 * Lifts the node by the offset at its start, then tweens it back to its resting height, slightly
 * overshooting it.
 */
namespace Twinsight.Framework.UI.Kit;

/// <summary>Lets its node drop in from above.</summary>
public sealed class MovingObject(float time, float offset = 300) : Component
{
    protected override void OnStart()
    {
        float rest = Node.LocalPosition.Y;
        Node.LocalPosition = Node.LocalPosition with { Y = rest + offset };
        Node.LocalPositionYTo(rest, time).Ease(Easing.OutBack);
    }
}
