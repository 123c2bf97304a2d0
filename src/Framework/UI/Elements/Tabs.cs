namespace Twinsight.Framework.UI.Elements;

/// <summary>Creates the tab bar at the lower edge of a screen.</summary>
public static class TabBar
{
    public static float Height => Measures.Of(72, phone: 60);

    /// <param name="tabs">All tabs that the bar can show, with their icons and texts.</param>
    public static TabBarController Put(Node parent, params (TabBarButtonType Type, string Icon, Words Words)[] tabs) => Put(parent, new TabBarColors(), tabs);

    public static TabBarController Put(Node parent, TabBarColors colors, params (TabBarButtonType Type, string Icon, Words Words)[] tabs)
    {
        var node = Cards.Put(parent, colors.Background, 0).Themed(p => p.Shadows = Elevation.LowIn(Tones.Of(colors.Shadow))).Node;
        node.Name = "Tabs";
        node.Stretch().Inset(Edge.Bottom, 0, Height);
        var row = new Node("Buttons", node).Inset(Edge.Bottom, 0, Height);
        row.Add(new Row { ExpandHeight = true });
        row.Add(new Fitter { Width = Fit.Preferred, Margin = 0 });
        var blueprints = new Dictionary<TabBarButtonType, Template>();
        foreach (var (type, icon, words) in tabs) blueprints[type] = new Template(type.ToString(), tab => Build(tab, type, icon, words, colors));
        return node.Add(new TabBarController(row, blueprints));
    }

    private static void Build(Node tab, TabBarButtonType type, string icon, Words words, TabBarColors colors)
    {
        tab.Add(new InputCatcher());
        tab.Add(new LayoutItem { MinWidth = 100, PreferredWidth = 150 });
        // The tab bar is at the edge of the screen, so draw the focus ring inside the tab.
        var ringed = new Node("Ringed", tab).Stretch(9, 9, 9, 9).Add(new InputCatcher());
        var button = tab.Add(new Button { Target = ringed, Colors = ControlColors.Unchanged, Corner = 12 });
        float size = Measures.Of(28, phone: 24);
        var picture = Pictures.Icon(tab, icon, size);
        picture.Node.Get<ThemeTint>()?.Remove(); // the tab sets its colour
        (picture.Node.Anchor, picture.Node.Offset) = (new Vector2(0.5f, 1), new Vector2(0, -size / 2 - Measures.Of(12, phone: 8)));
        // On tablets the text may extend into the space between the tabs.
        float beside = Measures.Of(-24, phone: 2);
        var label = Labels.Lines(tab, TypeStyle.Small.WithSize(14).In(null), words);
        label.LineHeight = 1.15f;
        label.Fill(beside, 0, beside).Node.Inset(Edge.Bottom, Measures.Of(8, phone: 3), 26);
        var bar = new Node("Bar", tab) { Anchor = new Vector2(0.5f, 1), Size = new Vector2(56, 4), Offset = new Vector2(0, -2) };
        var line = bar.Add(new Plate { Radius = 2 });
        tab.Add(new TabBarButton(type, button, bar, picture, label, line) { Colors = colors });
    }
}

/// <summary>The colours of a tab bar.</summary>
public sealed record TabBarColors
{
    public ThemeColor Selected { get; init; } = UiElementsThemeColorKey.tab_bar_enable;
    public ThemeColor Others { get; init; } = UiElementsThemeColorKey.tab_bar_disable;
    public ThemeColor Background { get; init; } = UiElementsThemeColorKey.tab_bar_background;

    /// <summary>The shadow that separates the bar from the screen.</summary>
    public ThemeColor Shadow { get; init; } = Tone.ShadowLow;
}

/// <summary>A tab bar that leads to the main parts of the game. It only reports clicks; the owner opens the screens.</summary>
/// <param name="buttonsParent">The row for the buttons.</param>
/// <param name="blueprints">The templates for the buttons of each type.</param>
public sealed class TabBarController(Node buttonsParent, IReadOnlyDictionary<TabBarButtonType, Template> blueprints) : Component
{
    // The space between two tabs, and the factor for the space at both ends.
    private const float Gap = 96, End = 1.18f;

    private readonly List<TabBarButton> _buttons = [];
    private readonly List<Node> _empty = [];
    private TabBarButton? _actualButton;
    private Action<TabBarButtonType>? _onClick;
    private Action? _onPlaySound;
    private Node? _firstEmpty, _lastEmpty;

    /// <summary>Shows a list of tabs. If their number has not changed, the existing buttons are kept and only the active one changes.</summary>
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

    /// <param name="onPlaySound">Called when the player clicks a tab that is not the active one.</param>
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
        // On phones there is enough room to separate two tabs; more tabs share the whole width.
        if (buttonsParent.Get<Row>() is { } row) row.Spacing = isTablet ? 0 : types.Count > 2 ? 4 : 40;
        if (isTablet) _firstEmpty ??= CreateSpace("FirstEmpty", End);
        for (int i = 0; i < types.Count; i++)
        {
            if (!blueprints.TryGetValue(types[i], out var blueprint))
                throw new ArgumentException($"The tab bar '{Node.Path}' has no button for {types[i]}.", nameof(types));
            var button = blueprint.Create(buttonsParent).Get<TabBarButton>()
                ?? throw new InvalidOperationException($"The template '{blueprint.Name}' does not create a tab.");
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

/// <summary>A button of a tab bar.</summary>
/// <param name="graphics">The graphics that change their colour with the state.</param>
/// <param name="marker">A marker that is visible while the tab is selected.</param>
public sealed class TabBarButton(TabBarButtonType type, Button button, Node marker, params Graphic[] graphics) : ThemePainter
{
    private bool _state;

    public TabBarButtonType Type => type;

    public TabBarColors Colors { get; init; } = new();

    /// <summary>Whether this tab is selected.</summary>
    public bool State
    {
        get => _state;
        set
        {
            _state = value;
            Paint();
        }
    }

    /// <summary>Sets the action for clicks. It replaces all earlier ones.</summary>
    public void OnSubscribe(Action<TabBarButtonType> onClick)
    {
        button.ClearListeners();
        button.Clicked += () => onClick(type);
    }

    public void OnUnsubscribe() => button.ClearListeners();

    protected override void Paint()
    {
        marker.Active = _state;
        var color = Tones.Of(_state ? Colors.Selected : Colors.Others);
        foreach (var graphic in graphics) graphic.Color = color;
    }
}

/// <summary>The part of the game that a tab leads to.</summary>
public enum TabBarButtonType { Empty = 0, Main = 1, DailyChallenge = 2, Statistic = 3, CustomButton1 = 4, CustomButton2 = 5, CustomButton3 = 6 }
