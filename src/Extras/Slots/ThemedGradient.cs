namespace Twinsight.Slots;

/// <summary>Fills a plate from above to below with two of the tournament's colours. It keeps its own when the theme lacks one of them.</summary>
public sealed class ThemedGradient(SlotsThemeKeyColor topColor, SlotsThemeKeyColor bottomColor) : ThemedComponent
{
    /// <summary>What is filled; the plate on this node unless set.</summary>
    public Plate? Target { get; set; }

    protected override void OnInitialize() => Target ??= Node.Get<Plate>();

    protected override void OnApply()
    {
        if (Target == null) Log.Error("[ThemeManager] ThemedGradient. Try Apply without gradient object");
        else if (ThemeManager.GetColorStatic(topColor.ToString(), out var top) && ThemeManager.GetColorStatic(bottomColor.ToString(), out var bottom))
            Target.Fill = new Gradient(top, bottom);
    }
}
