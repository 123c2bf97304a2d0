namespace Twinsight.Framework.UI.Themes;

/// <summary>Themes many things with one component.</summary>
public abstract class ThemedListBase<T> : ThemedComponent
{
    private readonly List<T> _elements = [];

    public IReadOnlyList<T> Elements => _elements;

    /// <summary>Adds an element; it takes the current theme at once, on a hidden node when that is shown again.</summary>
    public void Add(T? element)
    {
        if (element == null) return;
        _elements.Add(element);
        if (Node is { ActiveInTree: true }) Apply(element);
        else ForgetTheme();
    }

    protected abstract void Apply(T element);

    protected override void OnApply()
    {
        foreach (var element in _elements) Apply(element);
    }
}

/// <summary>Themes one component with one key.</summary>
public abstract class ThemedSingleBase<T> : ThemedComponent where T : Component
{
    public string Key { get; set; } = "";

    /// <summary>What is themed; the component of that type on this node unless set.</summary>
    public T? Target { get; set; }

    /// <summary>Whether the target may also stand on a node below this one.</summary>
    public bool FindInChildren { get; set; }

    protected override void OnInitialize() => Target ??= Node.Get<T>() ?? (FindInChildren ? Node.GetBelow<T>(inactive: true) : null);
}

/// <summary>Colours many graphics.</summary>
public sealed class ThemedColorList : ThemedListBase<ThemedColorData>
{
    protected override void Apply(ThemedColorData element)
    {
        if (element.Graphic is { } graphic && ThemeManager.GetColorStatic(element.Key, out var color))
            graphic.Color = element.UseAlpha ? color : color.WithAlpha(graphic.Color.Alpha);
    }
}

/// <summary>A graphic and the theme colour that it takes.</summary>
public sealed record ThemedColorData(Graphic? Graphic, string Key, bool UseAlpha = true);

/// <summary>Gives many images their pictures.</summary>
public sealed class ThemedSpriteList : ThemedListBase<ThemedSpriteData>
{
    protected override void Apply(ThemedSpriteData element)
    {
        if (element.Image is not { } image || !ThemeManager.GetSpriteStatic(element.Key, out var sprite)) return;
        image.Picture = sprite;
        if (element.IsSetNativeSize) image.TakeNativeSize();
    }
}

/// <summary>An image and the theme picture that it shows.</summary>
public sealed record ThemedSpriteData(Image? Image, string Key, bool IsSetNativeSize = false);

/// <summary>Shows or hides many nodes.</summary>
public sealed class ThemedStateList : ThemedListBase<ThemedStateData>
{
    protected override void Apply(ThemedStateData element)
    {
        if (element.Object is { } node && ThemeManager.GetStateStatic(element.Key, out bool state)) node.Active = state;
    }
}

/// <summary>A node and the theme state that shows or hides it.</summary>
public sealed record ThemedStateData(Node? Object, string Key);

/// <summary>Switches many components on or off.</summary>
public sealed class ThemedComponentStateList : ThemedListBase<ThemedComponentStateData>
{
    protected override void Apply(ThemedComponentStateData element)
    {
        if (element.Component is { } component && ThemeManager.GetStateStatic(element.Key, out bool state)) component.Enabled = state;
    }
}

/// <summary>A component and the theme state that switches it.</summary>
public sealed record ThemedComponentStateData(Component? Component, string Key);
