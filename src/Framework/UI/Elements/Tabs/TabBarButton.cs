namespace Twinsight.Framework.UI.Elements;

/// <summary>One button of a tab bar.</summary>
/// <param name="graphics">Everything that takes the colour of the state.</param>
/// <param name="marker">Shown while the button is selected.</param>
public sealed class TabBarButton(TabBarButtonType type, Button button, Node marker, params Graphic[] graphics) : ThemePainter
{
    private bool _state;

    public TabBarButtonType Type => type;

    /// <summary>Whether this tab is the selected one.</summary>
    public bool State
    {
        get => _state;
        set
        {
            _state = value;
            Paint();
        }
    }

    public void OnSubscribe(Action<TabBarButtonType> onClick) => button.Clicked += () => onClick(type);

    public void OnUnsubscribe() => button.Forget();

    protected override void Paint()
    {
        marker.Active = _state;
        var key = _state ? UiElementsThemeColorKey.tab_bar_enable : UiElementsThemeColorKey.tab_bar_disable;
        if (!ThemeManager.GetColorStatic(key.ToString(), out var color)) return;
        foreach (var graphic in graphics) graphic.Color = color;
    }
}
