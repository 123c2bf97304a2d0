namespace Twinsight.Slots;

/// <summary>Fills a plate with a vertical gradient of two of the tournament's theme colours. The plate keeps its fill if the theme lacks one of them.</summary>
public sealed class ThemedGradient(SlotsThemeKeyColor topColor, SlotsThemeKeyColor bottomColor) : ThemedComponent
{
    /// <summary>The plate to fill; by default the one on this node.</summary>
    public Plate? Target { get; set; }

    protected override void OnInitialize() => Target ??= Node.Get<Plate>();

    protected override void OnApply()
    {
        if (Target == null) Log.Error("[ThemeManager] ThemedGradient. Try Apply without gradient object");
        else if (ThemeManager.GetColorStatic(topColor.ToString(), out var top) && ThemeManager.GetColorStatic(bottomColor.ToString(), out var bottom))
            Target.Fill = new Gradient(top, bottom);
    }
}
