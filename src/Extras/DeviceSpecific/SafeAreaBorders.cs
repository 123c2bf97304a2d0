namespace Twinsight.Framework.UI.Screens;

/// <summary>Makes four borders as wide as what is covered at the edges of the screen; others arrange themselves between them.</summary>
public sealed class SafeAreaBorders : SafeAreaBase
{
    private Node? _fullScreen;

    public Node? Top { get; init; }

    public Node? Bottom { get; init; }

    public Node? Left { get; init; }

    public Node? Right { get; init; }

    protected override Node? FullScreen => _fullScreen;

    /// <summary>Names the node that covers the whole screen; nothing is adapted before.</summary>
    public void SetFullScreen(Node rect) => _fullScreen = rect;

    protected override void Adapt(Box safe, Vector2 full)
    {
        if (Top != null) Top.Height = full.Y - safe.Top;
        if (Bottom != null) Bottom.Height = safe.Bottom;
        if (Left != null) Left.Width = safe.Left;
        if (Right != null) Right.Width = full.X - safe.Right;
    }
}
