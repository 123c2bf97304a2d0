namespace Twinsight.Engine;

/// <summary>Creates tweens for colours, pictures, scroll areas and cameras.</summary>
public static class GraphicTweens
{
    public static ValueTween<SKColor> ColorTo(this Graphic graphic, SKColor color, double seconds) =>
        new(graphic, () => graphic.Color, v => graphic.Color = v, color, seconds, Colors.Mix);

    /// <summary>Changes only the opacity of the graphic's colour, 0 to 1.</summary>
    public static ValueTween<float> AlphaTo(this Graphic graphic, float alpha, double seconds) =>
        new(graphic, () => graphic.Color.Alpha / 255f, v => graphic.Color = graphic.Color.WithAlpha((byte)(Math.Clamp(v, 0, 1) * 255 + 0.5f)),
            alpha, seconds, float.Lerp);

    public static ValueTween<float> AlphaTo(this Group group, float alpha, double seconds) =>
        new(group, () => group.Alpha, v => group.Alpha = Math.Clamp(v, 0, 1), alpha, seconds, float.Lerp);

    /// <summary>Changes the visible part of a bar or ring.</summary>
    public static ValueTween<float> FillTo(this Image image, float fill, double seconds) =>
        new(image, () => image.Fill, v => image.Fill = v, fill, seconds, float.Lerp);

    /// <summary>Scrolls to a position from 0 to 1; (0, 1) is the start of a page.</summary>
    public static ValueTween<Vector2> PositionTo(this ScrollArea area, Vector2 position, double seconds) =>
        new(area, () => area.Position, v => area.Position = v, position, seconds, Vector2.Lerp);

    public static ValueTween<float> SizeTo(this Camera camera, float size, double seconds) =>
        new(camera, () => camera.Size, v => camera.Size = v, size, seconds, float.Lerp);
}
