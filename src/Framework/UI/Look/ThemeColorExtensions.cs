namespace Twinsight.Framework.UI.Look;

/// <summary>Gives graphics colours that follow the theme.</summary>
public static class ThemeColorExtensions
{
    /// <summary>Sets the colour of a graphic now and after each change of the theme. Icons with several colours keep their own.</summary>
    public static T In<T>(this T graphic, ThemeColor color) where T : Graphic
    {
        if (graphic.Node.Get<ThemeTint>() is { } tint) tint.Color = color;
        else graphic.Node.Add(new ThemeTint(color));
        return graphic;
    }

    /// <summary>Runs an action now and after each change of the theme: <c>plate.Themed(p => p.Shadows = Elevation.Low)</c>.</summary>
    public static T Themed<T>(this T component, Action<T> paint) where T : Component
    {
        component.Node.Add(new Themed(() => paint(component)));
        return component;
    }
}

/// <summary>Sets the colour of the graphic on the same node, and updates it when the theme changes.</summary>
public sealed class ThemeTint(ThemeColor color) : ThemePainter
{
    private ThemeColor _color = color;

    public ThemeColor Color
    {
        get => _color;
        set
        {
            _color = value;
            Paint();
        }
    }

    /// <summary>Applies the colour again. Call this when the graphic shows another icon.</summary>
    internal void Reapply() => Paint();

    protected override void Paint()
    {
        if (Node?.Get<Graphic>() is { } graphic)
            graphic.Color = graphic is Image { Picture: FlatPicture { IsTintable: false } } ? SKColors.White : Tones.Of(_color);
    }
}

/// <summary>The base of drawings that use the theme's colours. They are redrawn when the theme changes.</summary>
public abstract class ThemedDrawing : Drawing, IThemeListener
{
    private bool _wasDark;

    void IThemeListener.OnThemeChanged() => Changed();

    protected override void OnEnable()
    {
        // Hidden drawings are not notified when the theme changes.
        if (_wasDark != Tones.IsDark) Changed();
    }

    protected override void OnDisable()
    {
        _wasDark = Tones.IsDark;
        base.OnDisable();
    }
}
