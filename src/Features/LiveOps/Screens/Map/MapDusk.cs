namespace Twinsight.LiveOps;

/// <summary>In the dark theme it is evening on a map, whatever its islands tell; only the stones of the path stay bright.</summary>
internal static class MapDusk
{
    private static readonly SKColor Evening = new(0x9C, 0x98, 0xD8);

    private static SKColor Light => Tones.IsDark ? Evening : SKColors.White;

    /// <summary>A colour as it is seen in the light of the theme.</summary>
    public static SKColor Of(SKColor color) => color.Times(Light);

    /// <summary>Shows what stands on the map in that light too, also after a change of theme.</summary>
    public static void Follow(Image thing) => thing.Themed(static image => image.Color = Light);
}
