namespace Twinsight.Framework.UI.Panels;

/// <summary>A canvas over the game and over the panels that are open already; no change of scene takes it away.</summary>
public sealed class PanelLayer : FocusPlace
{
    private const int Above = 1000;

    private static readonly PerApp<Node> Root = new();

    private PanelLayer(Node content) => Content = content;

    internal static bool IsAnyOpen => Root.Value is { Children.Count: > 0 };

    /// <summary>Whether the back key closes it.</summary>
    public bool HasWayOut { get; set; }

    /// <summary>What the back key does where it doesn't close the layer.</summary>
    public Action? BackKey { private get; set; }

    /// <summary>As large as the window, and turned around for Arabic.</summary>
    public Node Content { get; }

    public static PanelLayer Open(string name)
    {
        if (Root.Value == null)
        {
            Root.Value = LastingNode.Create("Panels");
            Root.Value.Order = Above;
        }
        var canvas = Canvas(name, Root.Value);
        return canvas.Add(new PanelLayer(MirroredContent(canvas)));
    }

    /// <summary>A node as large as a canvas without a window, turned around for Arabic.</summary>
    public static Node MirroredContent(Node canvas)
    {
        // The first page comes before the game has built any of its services.
        if (LocalizationController.Instance == null) LocalizationController.Load();
        var content = new Node("Content", canvas).Stretch();
        content.Add(new TransformBidiFlip());
        return content;
    }

    /// <summary>A node as large as the window, in the units that the game's screens have.</summary>
    internal static Node Canvas(string name, Node parent)
    {
        var node = new Node(name, parent);
        var canvas = node.Add(new Canvas { Reference = ScreenUtils.SmallestCanvas });
        // The window may be turned.
        node.Add(new SizeListener(() => canvas.Reference = ScreenUtils.SmallestCanvas));
        return node;
    }

    /// <summary>Shows what lies behind, out of focus and darker, and keeps pointers away from it. The back key leads there.</summary>
    public void Dim()
    {
        HasWayOut = true;
        var copy = new Node("Behind", Node).Stretch();
        copy.ToBack();
        copy.Add(new Veil { IsAutomatic = true });
    }

    public void Close() => Node.Destroy();

    protected override void OnEnable() => TakesKeys = true;

    protected override void OnDisable() => TakesKeys = false;

    protected override void OnUpdate()
    {
        bool isOnTop = Node.Parent?.Children[^1] == Node;
        if (!isOnTop || !App.Current.Input.WasPressed(Key.Escape)) return;
        if (HasWayOut) Close();
        else BackKey?.Invoke();
    }
}
