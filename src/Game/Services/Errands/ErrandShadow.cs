namespace Twinsight.Game;

/// <summary>The soft shadow below somebody: it stays on the ground, and gets smaller when he leaves it.</summary>
/// <param name="x">Where it lies, counted from his middle.</param>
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
