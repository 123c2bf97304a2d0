namespace Twinsight.Framework.UI.Screens;

/// <summary>Keeps its node between what is covered at the top and at the bottom of the screen. The node's parent covers the screen.</summary>
public sealed class SafeAreaContent : SafeAreaBase
{
    public bool IgnoreTop { get; init; }

    public bool IgnoreBottom { get; init; }

    /// <summary>The height that is covered, whether it is ignored or not.</summary>
    public float TopSafeAreaSize { get; private set; }

    /// <inheritdoc cref="TopSafeAreaSize"/>
    public float BottomSafeAreaSize { get; private set; }

    protected override Node? FullScreen => Node.Parent;

    protected override void Adapt(Box safe, Vector2 full)
    {
        (TopSafeAreaSize, BottomSafeAreaSize) = (full.Y - safe.Top, safe.Bottom);
        Node.Stretch(0, IgnoreTop ? 0 : TopSafeAreaSize, 0, IgnoreBottom ? 0 : BottomSafeAreaSize);
    }
}
