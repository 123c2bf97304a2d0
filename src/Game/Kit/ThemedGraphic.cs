namespace Twinsight.Game;

/// <summary>The base of what colours the graphic on its node by the game's theme.</summary>
/// <param name="colors">For the light and the dark theme.</param>
public abstract class ThemedGraphic<T>(params SKColor[] colors) : AbstractThemeComponent where T : Graphic
{
    private T? _target;

    public ThemeChangedColorBehaviour ThemeChangedColorBehaviour { get; init; }

    /// <summary>Whether each theme's colour brings its own transparency.</summary>
    public bool IsAlphaDifferent { get; init; }

    /// <summary>The transparency where the themes bring none of their own.</summary>
    public byte DefaultAlphaValue { get; init; } = 255;

    /// <summary>Whether the transparency of the moment stays, because something else fades the graphic.</summary>
    public bool IsNeedToSaveAlpha { get; init; }

    public override void OnThemeChanged(Theme theme)
    {
        _target ??= Node.Get<T>();
        if (_target == null) return;
        ApplyLook(_target, theme);
        if (colors.Length == 0) return;
        var color = ThemeChangedColorBehaviour == ThemeChangedColorBehaviour.SameColor ? colors[0] : colors[(int)theme];
        bool hasOwnAlpha = IsAlphaDifferent || ThemeChangedColorBehaviour == ThemeChangedColorBehaviour.SameColor;
        byte alpha = IsNeedToSaveAlpha ? _target.Color.Alpha : hasOwnAlpha ? color.Alpha : DefaultAlphaValue;
        _target.Color = color.WithAlpha(alpha);
    }

    /// <summary>Gives the graphic what else differs between the themes.</summary>
    protected abstract void ApplyLook(T target, Theme theme);
}
