namespace Twinsight.LiveOps;

/// <summary>Lets a figure move to the music, a few poses for each beat, like a puppet in an old film.</summary>
/// <param name="number">Neighbours don't move as one.</param>
internal sealed class MapDancer(int number) : Component
{
    private const float Beat = 0.72f, Lean = 3;

    private static readonly float[] Poses = [0, 0.5f, 1, 0.5f];

    private int _shown = -1;

    protected override void OnUpdate()
    {
        double beats = App.Current.Clock.Now / Beat + number * 0.25;
        int pose = (int)(beats * Poses.Length) % (Poses.Length * 2);
        if (pose == _shown) return;
        _shown = pose;
        float down = Poses[pose % Poses.Length];
        // Every other beat leans to the other side.
        Node.Rotation = (pose < Poses.Length ? Lean : -Lean) * (1 - down);
        Node.Scale = new Vector2(1 + 0.03f * down, 1 - 0.06f * down);
    }
}
