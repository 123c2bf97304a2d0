namespace Twinsight.Game;

/// <summary>The base of what has a look of its own for each of the game's themes. It follows them also while it is hidden.</summary>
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

/// <summary>Whether something has the light theme's colour in both themes, or one for each.</summary>
public enum ThemeChangedColorBehaviour { SameColor = 0, DifferentColors = 1 }

/// <summary>Whether a text has the light theme's font in both themes, one for each, or keeps what it has.</summary>
public enum ThemeChangedFontBehaviour { SameFont = 0, DifferentFonts = 1, NoChangeFont = 2 }

/// <summary>Whether an image has the light theme's picture in both themes, one for each, or keeps what it has.</summary>
public enum ThemeChangedTextureBehaviour { SameTexture = 0, DifferentTextures = 1, NoChangeTexture = 2 }

/// <summary>Gives the camera on its node a background for each theme.</summary>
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

/// <summary>Gives the image on its node a picture and a colour for each theme.</summary>
public sealed class ThemedImage(params SKColor[] imageColors) : ThemedGraphic<Image>(imageColors)
{
    public ThemeChangedTextureBehaviour ThemeChangedTextureBehaviour { get; init; } = ThemeChangedTextureBehaviour.DifferentTextures;

    /// <summary>For the light and the dark theme; with none the image keeps its own.</summary>
    public Picture?[] ImageSprites { get; init; } = [];

    protected override void ApplyLook(Image target, Theme theme)
    {
        if (ImageSprites.Length == 0 || ThemeChangedTextureBehaviour == ThemeChangedTextureBehaviour.NoChangeTexture) return;
        target.Picture = ImageSprites[ThemeChangedTextureBehaviour == ThemeChangedTextureBehaviour.SameTexture ? 0 : (int)theme];
    }
}

/// <summary>Gives the image on its node a material for each theme.</summary>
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

/// <summary>Gives the plain text on its node a font and a colour for each theme. That it keeps its font is not foreseen.</summary>
public sealed class ThemedLumenText(params SKColor[] textColors) : ThemedRichText(textColors)
{
    protected override void ApplyLook(Text target, Theme theme)
    {
        if (ThemeChangedFontBehaviour == ThemeChangedFontBehaviour.NoChangeFont) Log.Error($"{ThemeChangedFontBehaviour} are not implemented");
        base.ApplyLook(target, theme);
    }
}

/// <summary>Gives the text on its node a font and a colour for each theme.</summary>
public class ThemedRichText : ThemedGraphic<Text>
{
    public ThemedRichText(params SKColor[] textColors) : base(textColors)
    {
        TextColors = textColors;
        ThemeChangedColorBehaviour = ThemeChangedColorBehaviour.DifferentColors;
    }

    /// <summary>For the light and the dark theme; who recolours the text for a moment finds its usual colour here.</summary>
    public IReadOnlyList<SKColor> TextColors { get; }

    public ThemeChangedFontBehaviour ThemeChangedFontBehaviour { get; init; }

    /// <summary>Font families for the light and the dark theme; with none the text keeps its own.</summary>
    public string[] TextFonts { get; init; } = [];

    protected override void ApplyLook(Text target, Theme theme)
    {
        if (TextFonts.Length == 0 || ThemeChangedFontBehaviour == ThemeChangedFontBehaviour.NoChangeFont) return;
        target.Family = TextFonts[ThemeChangedFontBehaviour == ThemeChangedFontBehaviour.SameFont ? 0 : (int)theme];
    }
}

/// <summary>Gives a sprite a colour for each theme.</summary>
public sealed class ThemedSpriteRenderer(Sprite spriteRenderer, SKColor lightThemeColor, SKColor darkThemeColor) : AbstractThemeComponent
{
    public override void OnThemeChanged(Theme theme) => spriteRenderer.Color = theme == Theme.Light ? lightThemeColor : darkThemeColor;
}

/// <summary>Follows the game's theme from when it subscribes.</summary>
public interface IThemeListener
{
    void Subscribe();

    void Unsubscribe();

    void OnThemeChanged(Theme theme);
}
