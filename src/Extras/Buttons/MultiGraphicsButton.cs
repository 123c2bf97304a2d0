namespace Twinsight.Framework.UI.Elements;

/// <summary>A button's invisible target graphic, which passes its colour fades on to several other graphics.</summary>
/// <param name="graphics">The graphics that take the same colour.</param>
/// <param name="flippedAlphaGraphics">The graphics that take the colour with inverted visibility: visible while the others are transparent.</param>
public sealed class MultiGraphicsButton(Graphic?[] graphics, Graphic?[] flippedAlphaGraphics) : EmptyGraphic
{
    private const float Full = 0.99f;

    public override void FadeTo(SKColor shade, float seconds, bool realTime = true, bool withAlpha = true)
    {
        base.FadeTo(shade, seconds, realTime, withAlpha);
        foreach (var graphic in graphics) graphic?.FadeTo(shade, seconds, realTime, withAlpha);
        float alpha = shade.Alpha / 255f;
        var flipped = shade.WithAlpha(alpha == 0 ? (byte)255 : alpha >= Full ? (byte)0 : shade.Alpha);
        foreach (var graphic in flippedAlphaGraphics) graphic?.FadeTo(flipped, seconds, realTime, withAlpha);
    }
}

/// <summary>Provides a colour for other components to copy.</summary>
public interface IColorProvider
{
    SKColor GetColor { get; }
}

/// <summary>Provides the colour of the graphic on its node; a transparent black if there is none.</summary>
public sealed class ColorProviderGraphic : Component, IColorProvider
{
    private Graphic? _graphic;

    public SKColor GetColor => (_graphic ??= Node.Get<Graphic>())?.Color ?? SKColor.Empty;
}

/// <summary>Assigns the main camera to the canvas on its node, again after each scene change.</summary>
public sealed class SetupMainCameraToCanvas : Component
{
    protected override void OnCreate() => Bind();

    protected override void OnSceneLoaded(Scene scene) => Bind();

    private void Bind()
    {
        if (Node.Get<Canvas>() is { } canvas) canvas.Camera = Camera.Main;
    }
}
