namespace Twinsight.Framework.UI.Elements;

/// <summary>The strip at the lower edge that leads to the main parts of the game. It reports clicks; its owner decides what they do.</summary>
/// <param name="buttonsParent">The row that receives the buttons.</param>
/// <param name="blueprints">How the button of each type is made.</param>
public sealed class TabBarController(Node buttonsParent, IReadOnlyDictionary<TabBarButtonType, Template> blueprints) : Component
{
    // The space between two tabs, and how much wider it is at both ends.
    private const float Gap = 96, End = 1.18f;

    private readonly List<TabBarButton> _buttons = [];
    private readonly List<Node> _empty = [];
    private TabBarButton? _actualButton;
    private Action<TabBarButtonType>? _onClick;
    private Action? _onPlaySound;
    private Node? _firstEmpty, _lastEmpty;

    /// <summary>Shows a list of tabs. As long as their number stays the same, the buttons do too, and only the active one changes.</summary>
    public void SetButtons(IReadOnlyList<TabBarButtonType> buttons, TabBarButtonType activeButton)
    {
        if (buttons.Count != _buttons.Count)
        {
            Clear();
            Build(buttons);
        }
        _actualButton = null;
        foreach (var button in _buttons)
        {
            button.State = button.Type == activeButton;
            if (button.State) _actualButton = button;
        }
    }

    /// <param name="onPlaySound">Called before the highlight moves to another tab.</param>
    public void Subscribe(Action<TabBarButtonType>? onClick, Action? onPlaySound)
    {
        (_onClick, _onPlaySound) = (onClick, onPlaySound);
        foreach (var button in _buttons) button.OnSubscribe(OnButtonClick);
    }

    public void Unsubscribe()
    {
        (_onClick, _onPlaySound) = (null, null);
        foreach (var button in _buttons) button.OnUnsubscribe();
    }

    public void Show() => Node.Active = true;

    public void Hide() => Node.Active = false;

    private void OnButtonClick(TabBarButtonType type)
    {
        if (_actualButton?.Type != type)
        {
            _onPlaySound?.Invoke();
            if (_actualButton != null) _actualButton.State = false;
            _actualButton = _buttons.Find(b => b.Type == type);
            if (_actualButton != null) _actualButton.State = true;
        }
        _onClick?.Invoke(type);
    }

    private void Clear()
    {
        foreach (var button in _buttons) button.Node.DestroyNow();
        foreach (var space in _empty) space.DestroyNow();
        _buttons.Clear();
        _empty.Clear();
    }

    private void Build(IReadOnlyList<TabBarButtonType> types)
    {
        bool isTablet = ScreenUtils.IsTablet;
        if (isTablet) _firstEmpty ??= CreateSpace("FirstEmpty", End);
        for (int i = 0; i < types.Count; i++)
        {
            if (!blueprints.TryGetValue(types[i], out var blueprint))
                throw new ArgumentException($"The tab bar '{Node.Path}' has no button for {types[i]}.", nameof(types));
            var button = blueprint.Create(buttonsParent).Get<TabBarButton>() ?? throw new InvalidOperationException($"The template '{blueprint.Name}' makes no tab.");
            _buttons.Add(button);
            if (isTablet && i < types.Count - 1) _empty.Add(CreateSpace("Empty", 1));
        }
        if (isTablet) _lastEmpty ??= CreateSpace("LastEmpty", End);
        _lastEmpty?.ToFront();
    }

    private Node CreateSpace(string name, float share)
    {
        var node = new Node(name, buttonsParent);
        node.Add(new LayoutItem { PreferredWidth = Gap * share, FlexibleWidth = share });
        return node;
    }
}
