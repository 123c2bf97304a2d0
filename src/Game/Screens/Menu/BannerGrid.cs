namespace Twinsight.Game;

/// <summary>The features' banners as cards of equal size in rows. Features with nothing to show leave no gap, except for the events.</summary>
public sealed class BannerGrid : Component
{
    public const float Gap = 16;

    private readonly Grid _grid;

    private BannerGrid(Grid grid) => _grid = grid;

    /// <summary>The number of features.</summary>
    public int Count => Node.Children.Count;

    public static BannerGrid Put(Node parent, MainMenuFrame frame, params ReadOnlySpan<IMenuFeature?> features)
    {
        var node = new Node("Banners", parent);
        var banners = node.Add(new BannerGrid(node.Add(new Grid { Align = new Vector2(0.5f, 1), Limit = GridLimit.Columns, Spacing = new Vector2(Gap) })));
        foreach (var feature in features)
            if (feature != null) frame.PutBanner(feature, new Node("Banner", node));
        return banners;
    }

    /// <param name="height">The height of each banner.</param>
    public void Place(float left, float top, float width, int columns, float height)
    {
        _grid.Count = Math.Max(1, columns);
        _grid.Cell = new Vector2((width - Gap * (_grid.Count - 1)) / _grid.Count, height);
        Node.At(left, top, width, 0);
    }
}
