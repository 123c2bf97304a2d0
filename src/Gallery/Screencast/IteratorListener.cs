namespace Twinsight.Gallery.Screencast;

/// <summary>Creates a node that survives scene changes, for a <see cref="ScreenCaster"/>.</summary>
public sealed class IteratorListener : Component
{
    public static IteratorListener Instantiate() => new Node("[ScreenCaster]").Add(new IteratorListener());

    protected override void OnCreate() => Node.KeepBetweenScenes();
}
