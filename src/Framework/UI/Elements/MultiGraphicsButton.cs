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
