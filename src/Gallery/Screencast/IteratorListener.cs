namespace Twinsight.Gallery.Screencast;

/// <summary>Keeps a node for pictures of the screens, whatever scene is shown.</summary>
public sealed class IteratorListener : Component
{
    public static IteratorListener Instantiate() => new Node("[ScreenCaster]").Add(new IteratorListener());

    protected override void OnCreate() => Node.KeepForever();
}
