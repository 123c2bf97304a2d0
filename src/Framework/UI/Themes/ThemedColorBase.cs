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
