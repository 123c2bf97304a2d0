namespace Twinsight.Framework.UI.Look;

/// <summary>Selects between the tablet and phone version of a value: <c>Measures.Of(48, phone: 40)</c>.</summary>
public static class Measures
{
    public static bool IsPhone => !ScreenUtils.IsTablet;

    public static T Of<T>(T tablet, T phone) => IsPhone ? phone : tablet;

    public const float MaxColumnWidth = 984;

    /// <summary>The width of the content on the result screen after a level.</summary>
    public const float ResultColumnWidth = 672;

    /// <summary>Returns the width of the middle column for lists, grids and cards, for a screen of the given width.</summary>
    public static float GetColumnWidth(float screen) => screen >= 1024 ? MaxColumnWidth : screen >= 768 ? 704 : Math.Max(0, screen - 32);

    /// <summary>Returns the width of a row of pictures. Wide screens show more pictures, but at most eight, with some space at both sides.</summary>
    /// <param name="step">The distance between the left edges of two pictures.</param>
    public static float GetPicturesColumnWidth(float screen, float step, float gap)
    {
        const int most = 8;
        const float air = 56;
        return screen < 1024 ? GetColumnWidth(screen) : Math.Min(most, MathF.Floor((screen - 2 * air + gap) / step)) * step - gap;
    }
}
