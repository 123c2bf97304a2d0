namespace Twinsight.Framework.UI.Themes;

/// <summary>The base of components that apply the theme to several elements.</summary>
public abstract class ThemedListBase<T> : ThemedComponent
{
    private readonly List<T> _elements = [];

    public IReadOnlyList<T> Elements => _elements;

    /// <summary>Adds an element and applies the current theme to it. If the node is hidden, this happens when it is shown again.</summary>
    public void Add(T? element)
    {
        if (element == null) return;
        _elements.Add(element);
        if (Node is { ActiveInTree: true }) Apply(element);
        else InvalidateTheme();
    }

    protected abstract void Apply(T element);

    protected override void OnApply()
    {
        foreach (var element in _elements) Apply(element);
    }
}

/// <summary>The base of components that apply one theme key to one component.</summary>
public abstract class ThemedSingleBase<T> : ThemedComponent where T : Component
{
    public string Key { get; set; } = "";

    /// <summary>The component to change; by default the one of that type on this node.</summary>
    public T? Target { get; set; }

    /// <summary>Whether the target is also searched on the nodes below this one.</summary>
    public bool FindInChildren { get; set; }

    protected override void OnInitialize() => Target ??= Node.Get<T>() ?? (FindInChildren ? Node.GetBelow<T>(inactive: true) : null);
}

/// <summary>Sets the colours of several graphics.</summary>
public sealed class ThemedColorList : ThemedListBase<ThemedColorData>
{
    protected override void Apply(ThemedColorData element)
    {
        if (element.Graphic is { } graphic && ThemeManager.GetColorStatic(element.Key, out var color))
            graphic.Color = element.UseAlpha ? color : color.WithAlpha(graphic.Color.Alpha);
    }
}

/// <summary>A graphic and its theme colour.</summary>
public sealed record ThemedColorData(Graphic? Graphic, string Key, bool UseAlpha = true);

/// <summary>Sets the pictures of several images.</summary>
public sealed class ThemedSpriteList : ThemedListBase<ThemedSpriteData>
{
    protected override void Apply(ThemedSpriteData element)
    {
        if (element.Image is not { } image || !ThemeManager.GetSpriteStatic(element.Key, out var sprite)) return;
        image.Picture = sprite;
        if (element.IsSetNativeSize) image.ResizeToPicture();
    }
}

/// <summary>An image and its theme picture.</summary>
public sealed record ThemedSpriteData(Image? Image, string Key, bool IsSetNativeSize = false);

/// <summary>Shows or hides several nodes.</summary>
public sealed class ThemedStateList : ThemedListBase<ThemedStateData>
{
    protected override void Apply(ThemedStateData element)
    {
        if (element.Object is { } node && ThemeManager.GetStateStatic(element.Key, out bool state)) node.Active = state;
    }
}

/// <summary>A node, and the theme state that shows or hides it.</summary>
public sealed record ThemedStateData(Node? Object, string Key);

/// <summary>Enables or disables several components.</summary>
public sealed class ThemedComponentStateList : ThemedListBase<ThemedComponentStateData>
{
    protected override void Apply(ThemedComponentStateData element)
    {
        if (element.Component is { } component && ThemeManager.GetStateStatic(element.Key, out bool state)) component.Enabled = state;
    }
}

/// <summary>A component, and the theme state that enables or disables it.</summary>
public sealed record ThemedComponentStateData(Component? Component, string Key);
