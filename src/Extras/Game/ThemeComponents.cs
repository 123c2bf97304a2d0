namespace Twinsight.Game;

/// <summary>The base of components that look different in each of the game's themes. They also update while hidden.</summary>
public abstract class AbstractThemeComponent : Component, IThemeListener
{
    private TwinsightThemeManager? _manager;

    protected static Theme CurrentTheme => TwinsightThemeManager.Instance?.CurrentTheme ?? Theme.Light;

    public virtual void Subscribe()
    {
        OnThemeChanged(CurrentTheme);
        _manager = TwinsightThemeManager.Instance;
        _manager?.Subscribe(OnThemeChanged);
    }

    public virtual void Unsubscribe() => _manager?.Unsubscribe(OnThemeChanged);

    public abstract void OnThemeChanged(Theme theme);

    protected override void OnEnable() => OnThemeChanged(CurrentTheme);

    protected override void OnStart() => Subscribe();

    protected override void OnDestroy() => Unsubscribe();
}

/// <summary>Whether a graphic uses the light theme's colour in both themes, or one colour per theme.</summary>
public enum ThemeChangedColorBehaviour { SameColor = 0, DifferentColors = 1 }

/// <summary>Whether a text uses the light theme's font in both themes, one font per theme, or keeps its own.</summary>
public enum ThemeChangedFontBehaviour { SameFont = 0, DifferentFonts = 1, NoChangeFont = 2 }

/// <summary>Whether an image uses the light theme's picture in both themes, one picture per theme, or keeps its own.</summary>
public enum ThemeChangedTextureBehaviour { SameTexture = 0, DifferentTextures = 1, NoChangeTexture = 2 }

/// <summary>Sets the background colour of the camera on its node for each theme.</summary>
public sealed class ThemedCameraBackground(SKColor light, SKColor dark) : AbstractThemeComponent
{
    public override void OnThemeChanged(Theme theme)
    {
        if (Node.Get<Camera>() is not { } camera) return;
        camera.Background = theme switch
        {
            Theme.Light => light,
            Theme.Dark => dark,
            _ => throw new ArgumentOutOfRangeException(nameof(theme), theme, "A camera has no background for this theme."),
        };
    }
}

/// <summary>The base of components that set the colour of the graphic on their node for each theme.</summary>
/// <param name="colors">The colours for the light and the dark theme.</param>
public abstract class ThemedGraphic<T>(params SKColor[] colors) : AbstractThemeComponent where T : Graphic
{
    private T? _target;

    public ThemeChangedColorBehaviour ThemeChangedColorBehaviour { get; init; }

    /// <summary>Whether each theme's colour has its own transparency.</summary>
    public bool IsAlphaDifferent { get; init; }

    /// <summary>The alpha used if the themes' colours have no transparency of their own.</summary>
    public byte DefaultAlphaValue { get; init; } = 255;

    /// <summary>Whether the graphic keeps its current transparency, because something else fades it.</summary>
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

    /// <summary>Sets everything but the colour that differs between the themes.</summary>
    protected abstract void ApplyLook(T target, Theme theme);
}

/// <summary>Sets the picture and colour of the image on its node for each theme.</summary>
public sealed class ThemedImage(params SKColor[] imageColors) : ThemedGraphic<Image>(imageColors)
{
    public ThemeChangedTextureBehaviour ThemeChangedTextureBehaviour { get; init; } = ThemeChangedTextureBehaviour.DifferentTextures;

    /// <summary>The pictures for the light and the dark theme; if empty, the image keeps its own.</summary>
    public Picture?[] ImageSprites { get; init; } = [];

    protected override void ApplyLook(Image target, Theme theme)
    {
        if (ImageSprites.Length == 0 || ThemeChangedTextureBehaviour == ThemeChangedTextureBehaviour.NoChangeTexture) return;
        target.Picture = ImageSprites[ThemeChangedTextureBehaviour == ThemeChangedTextureBehaviour.SameTexture ? 0 : (int)theme];
    }
}

/// <summary>Sets the material of the image on its node for each theme.</summary>
public sealed class ThemedImageMaterial(Material? light, Material? dark) : AbstractThemeComponent
{
    public override void OnThemeChanged(Theme theme)
    {
        if (Node.Get<Image>() is not { } image) return;
        image.Material = theme switch
        {
            Theme.Light => light,
            Theme.Dark => dark,
            _ => throw new ArgumentOutOfRangeException(nameof(theme), theme, "An image has no material for this theme."),
        };
    }
}

/// <summary>Sets the font and colour of the plain text on its node for each theme. The option to keep the font isn't supported.</summary>
public sealed class ThemedLumenText(params SKColor[] textColors) : ThemedRichText(textColors)
{
    protected override void ApplyLook(Text target, Theme theme)
    {
        if (ThemeChangedFontBehaviour == ThemeChangedFontBehaviour.NoChangeFont) Log.Error($"{ThemeChangedFontBehaviour} is not implemented");
        base.ApplyLook(target, theme);
    }
}

/// <summary>Sets the font and colour of the text on its node for each theme.</summary>
public class ThemedRichText : ThemedGraphic<Text>
{
    public ThemedRichText(params SKColor[] textColors) : base(textColors)
    {
        TextColors = textColors;
        ThemeChangedColorBehaviour = ThemeChangedColorBehaviour.DifferentColors;
    }

    /// <summary>The colours for the light and the dark theme, also for code that has to restore them after a temporary change.</summary>
    public IReadOnlyList<SKColor> TextColors { get; }

    public ThemeChangedFontBehaviour ThemeChangedFontBehaviour { get; init; }

    /// <summary>The font families for the light and the dark theme; if empty, the text keeps its own.</summary>
    public string[] TextFonts { get; init; } = [];

    protected override void ApplyLook(Text target, Theme theme)
    {
        if (TextFonts.Length == 0 || ThemeChangedFontBehaviour == ThemeChangedFontBehaviour.NoChangeFont) return;
        target.Family = TextFonts[ThemeChangedFontBehaviour == ThemeChangedFontBehaviour.SameFont ? 0 : (int)theme];
    }
}

/// <summary>Sets a sprite's colour for each theme.</summary>
public sealed class ThemedSpriteRenderer(Sprite spriteRenderer, SKColor lightThemeColor, SKColor darkThemeColor) : AbstractThemeComponent
{
    public override void OnThemeChanged(Theme theme) => spriteRenderer.Color = theme == Theme.Light ? lightThemeColor : darkThemeColor;
}

/// <summary>Receives changes of the game's theme after <see cref="Subscribe"/> is called.</summary>
public interface IThemeListener
{
    void Subscribe();

    void Unsubscribe();

    void OnThemeChanged(Theme theme);
}
