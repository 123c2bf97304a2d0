namespace Twinsight.Framework.UI.Look;

/// <summary>Gives graphics colours that follow the theme.</summary>
public static class Painting
{
    /// <summary>Colours a graphic that is on its node already, now and after every change of theme. Icons that have colours of their own keep them.</summary>
    public static T In<T>(this T graphic, ThemeColor color) where T : Graphic
    {
        if (graphic.Node.Get<Toned>() is { } toned) toned.Color = color;
        else graphic.Node.Add(new Toned(color));
        return graphic;
    }

    /// <summary>Does what depends on the theme, now and after every change: <c>plate.Themed(p => p.Shadows = Elevation.Low)</c>.</summary>
    public static T Themed<T>(this T component, Action<T> paint) where T : Component
    {
        component.Node.Add(new Themed(() => paint(component)));
        return component;
    }
}

/// <summary>Keeps the graphic on its node in a colour of the theme.</summary>
public sealed class Toned(ThemeColor color) : ThemePainter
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

    /// <summary>To be called when the graphic shows another icon.</summary>
    internal void Renew() => Paint();

    protected override void Paint()
    {
        if (Node?.Get<Graphic>() is { } graphic)
            graphic.Color = graphic is Image { Picture: FlatPicture { IsTintable: false } } ? SKColors.White : Tones.Of(_color);
    }
}

/// <summary>A drawing whose shapes take their colours from the theme, and are drawn anew when it changes.</summary>
public abstract class ThemedDrawing : Drawing, IThemeListener
{
    private bool _wasDark;

    void IThemeListener.OnThemeChanged() => Changed();

    protected override void OnEnable()
    {
        // Nothing tells a hidden drawing of a change.
        if (_wasDark != Tones.IsDark) Changed();
    }

    protected override void OnDisable()
    {
        _wasDark = Tones.IsDark;
        base.OnDisable();
    }
}
