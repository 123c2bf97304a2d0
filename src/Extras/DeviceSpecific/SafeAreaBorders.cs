namespace Twinsight.Framework.UI.Screens;

/// <summary>Sizes four border nodes to the covered edges of the screen, so that a layout can place its content between them.</summary>
public sealed class SafeAreaBorders : SafeAreaBase
{
    private Node? _fullScreen;

    public Node? Top { get; init; }

    public Node? Bottom { get; init; }

    public Node? Left { get; init; }

    public Node? Right { get; init; }

    protected override Node? FullScreen => _fullScreen;

    /// <summary>Sets the node that covers the whole screen; the borders aren't sized before.</summary>
    public void SetFullScreen(Node rect) => _fullScreen = rect;

    protected override void ApplySafeArea(Box safe, Vector2 full)
    {
        if (Top != null) Top.Height = full.Y - safe.Top;
        if (Bottom != null) Bottom.Height = safe.Bottom;
        if (Left != null) Left.Width = safe.Left;
        if (Right != null) Right.Width = full.X - safe.Right;
    }
}
