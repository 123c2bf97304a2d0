namespace Twinsight.Framework.UI.Panels;

/// <summary>A canvas over the game and all panels that are already open. It survives scene changes.</summary>
public sealed class PanelLayer : FocusScope
{
    private const int DrawOrder = 1000;

    private static readonly PerApp<Node> Root = new();

    private PanelLayer(Node content) => Content = content;

    internal static bool IsAnyOpen => Root.Value is { Children.Count: > 0 };

    /// <summary>Whether the back key closes the layer.</summary>
    public bool CanGoBack { get; set; }

    /// <summary>Called for the back key if <see cref="CanGoBack"/> is false.</summary>
    public Action? BackKey { private get; set; }

    /// <summary>The node for the panel's content. It fills the window and is mirrored for Arabic.</summary>
    public Node Content { get; }

    public static PanelLayer Open(string name)
    {
        if (Root.Value == null)
        {
            Root.Value = PersistentNode.Create("Panels");
            Root.Value.Order = DrawOrder;
        }
        var canvas = Canvas(name, Root.Value);
        return canvas.Add(new PanelLayer(CreateMirroredContent(canvas)));
    }

    /// <summary>Adds a node to a canvas that fills it and is mirrored for Arabic; for canvases that have no window.</summary>
    public static Node CreateMirroredContent(Node canvas)
    {
        // The first page is shown before the game has created its services.
        if (LocalizationController.Instance == null) LocalizationController.Load();
        var content = new Node("Content", canvas).Stretch();
        content.Add(new TransformBidiFlip());
        return content;
    }

    /// <summary>Creates a canvas that fills the window and uses the same units as the game's screens.</summary>
    internal static Node Canvas(string name, Node parent)
    {
        var node = new Node(name, parent);
        var canvas = node.Add(new Canvas { ReferenceSize = ScreenUtils.SmallestCanvas });
        // The orientation of the window may change.
        node.Add(new SizeListener(() => canvas.ReferenceSize = ScreenUtils.SmallestCanvas));
        return node;
    }

    /// <summary>Shows the blurred and darkened screen behind the panel and blocks clicks on it. The back key then closes the panel.</summary>
    public void Dim()
    {
        CanGoBack = true;
        var copy = new Node("Behind", Node).Stretch();
        copy.ToBack();
        copy.Add(new PopupBackdrop { IsAutomatic = true });
    }

    public void Close() => Node.Destroy();

    protected override void OnEnable() => CanTakeFocus = true;

    protected override void OnDisable() => CanTakeFocus = false;

    protected override void OnUpdate()
    {
        bool isOnTop = Node.Parent?.Children[^1] == Node;
        if (!isOnTop || !App.Current.Input.WasPressed(Key.Escape)) return;
        if (CanGoBack) Close();
        else BackKey?.Invoke();
    }
}
