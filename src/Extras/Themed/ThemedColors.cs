using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Themes;

/// <summary>Colours a graphic with a key of the theme.</summary>
public abstract class ThemedColorBase : ThemedComponent
{
    public required string Key { get; set; }

    /// <summary>The graphic to colour; the nearest on this node or below it unless set.</summary>
    public Graphic? Graphic { get; set; }

    /// <summary>Off: the graphic keeps its own transparency.</summary>
    public bool UseAlpha { get; set; } = true;

    protected override void OnApply()
    {
        if (Graphic == null) Log.Error("[ThemeManager] ThemedColor. Try Apply without graphic object");
        else if (ThemeManager.GetColorStatic(Key, out var color)) Graphic.Color = UseAlpha ? color : color.WithAlpha(Graphic.Color.Alpha);
    }

    protected override void OnInitialize() => SelectItem();

    protected virtual void SelectItem() => Graphic ??= Node.GetBelow<Graphic>(inactive: true);
}

/// <summary>Colours a graphic with one of the common colours.</summary>
public sealed class ThemedColorCommon : ThemedColorBase
{
    [SetsRequiredMembers]
    public ThemedColorCommon(CommonThemeColor key) => Key = key.ToString();
}

/// <summary>Colours a graphic with one of the colours of the interface's elements.</summary>
public sealed class UiElementsThemedColor : ThemedColorBase
{
    [SetsRequiredMembers]
    public UiElementsThemedColor(UiElementsThemeColorKey key) => Key = key.ToString();
}

/// <summary>Sets colour properties of any component by their names.</summary>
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

/// <summary>A theme colour and the name of the colour property that takes it.</summary>
public sealed record ThemedColorProperty(string Key, string Name);
