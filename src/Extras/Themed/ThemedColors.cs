using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Themes;

/// <summary>Sets a graphic's colour from a theme key.</summary>
public abstract class ThemedColorBase : ThemedComponent
{
    public required string Key { get; set; }

    /// <summary>The graphic to colour; by default the nearest one on this node or below it.</summary>
    public Graphic? Graphic { get; set; }

    /// <summary>Whether the theme colour's transparency is used; otherwise the graphic keeps its own.</summary>
    public bool UseAlpha { get; set; } = true;

    protected override void OnApply()
    {
        if (Graphic == null) Log.Error("[ThemeManager] ThemedColor. Try Apply without graphic object");
        else if (ThemeManager.GetColorStatic(Key, out var color)) Graphic.Color = UseAlpha ? color : color.WithAlpha(Graphic.Color.Alpha);
    }

    protected override void OnInitialize() => SelectItem();

    protected virtual void SelectItem() => Graphic ??= Node.GetBelow<Graphic>(inactive: true);
}

/// <summary>Sets a graphic's colour to one of the common theme colours.</summary>
public sealed class ThemedColorCommon : ThemedColorBase
{
    [SetsRequiredMembers]
    public ThemedColorCommon(CommonThemeColor key) => Key = key.ToString();
}

/// <summary>Sets a graphic's colour to one of the theme colours for interface elements.</summary>
public sealed class UiElementsThemedColor : ThemedColorBase
{
    [SetsRequiredMembers]
    public UiElementsThemedColor(UiElementsThemeColorKey key) => Key = key.ToString();
}

/// <summary>Sets colour properties of any component, which are given by name.</summary>
public sealed class ThemedColorPropertyList(Component? target, params ThemedColorProperty[] properties) : ThemedComponent
{
    protected override void OnApply()
    {
        if (target == null) return;
        foreach (var (key, name) in properties)
        {
            if (name.Length == 0 || !ThemeManager.GetColorStatic(key, out var color)) continue;
            var property = target.GetType().GetProperty(name, typeof(SKColor));
            if (property is { CanWrite: true }) property.SetValue(target, color);
        }
    }
}

/// <summary>A theme colour, and the name of the property that it is assigned to.</summary>
public sealed record ThemedColorProperty(string Key, string Name);
