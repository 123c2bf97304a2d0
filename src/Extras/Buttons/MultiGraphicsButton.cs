namespace Twinsight.Framework.UI.Elements;

/// <summary>A button's target that passes its change of colour on to several graphics, to some of them turned around.</summary>
/// <param name="graphics">Take the colour as it is.</param>
/// <param name="flippedAlphaGraphics">Are there when the others are not.</param>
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

/// <summary>Something whose colour others can take over.</summary>
public interface IColorProvider
{
    SKColor GetColor { get; }
}

/// <summary>Tells the colour of the graphic on its node; a transparent black while there is none.</summary>
public sealed class ColorProviderGraphic : Component, IColorProvider
{
    private Graphic? _graphic;

    public SKColor GetColor => (_graphic ??= Node.Get<Graphic>())?.Color ?? SKColor.Empty;
}

/// <summary>Keeps the canvas on its node in the view of the camera that draws on the screen, also in the next scene.</summary>
public sealed class SetupMainCameraToCanvas : Component
{
    protected override void OnCreate() => Bind();

    protected override void OnSceneLoaded(Scene scene) => Bind();

    private void Bind()
    {
        if (Node.Get<Canvas>() is { } canvas) canvas.Camera = Camera.Main;
    }
}
