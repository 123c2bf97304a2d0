namespace Twinsight.Game;

/// <summary>A soft shadow on the ground that follows a node, and shrinks when the node leaves the ground.</summary>
/// <param name="x">The horizontal offset of the shadow from the node.</param>
internal sealed class ErrandShadow(Node thing, float x, float size) : Component
{
    private const float Reach = 220;

    protected override void OnCreate() => OnUpdate();

    protected override void OnUpdate()
    {
        Node.Offset = new Vector2(thing.Offset.X + x, Node.Offset.Y);
        Node.Scale = new Vector2(size * Math.Clamp(1 - thing.Offset.Y / Reach, 0, 1));
    }
}
