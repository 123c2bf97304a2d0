namespace Twinsight.Framework.UI.Look;

/// <summary>Chooses between the two forms that many elements have: <c>Measures.Of(48, phone: 40)</c>.</summary>
public static class Measures
{
    public static bool IsPhone => !ScreenUtils.IsTablet;

    public static T Of<T>(T tablet, T phone) => IsPhone ? phone : tablet;

    public const float WidestColumn = 984;

    /// <summary>What is shown after a level is as wide.</summary>
    public const float ResultColumn = 672;

    /// <summary>How wide the column is, in the middle of a screen of some width, in which lists, grids and cards stand.</summary>
    public static float Column(float screen) => screen >= 1024 ? WidestColumn : screen >= 768 ? 704 : Math.Max(0, screen - 32);

    /// <summary>The same for pictures beside each other, of which a wide screen shows more: eight at most, and some air at both sides.</summary>
    /// <param name="step">From one to the next.</param>
    public static float PicturesColumn(float screen, float step, float gap)
    {
        const int most = 8;
        const float air = 56;
        return screen < 1024 ? Column(screen) : Math.Min(most, MathF.Floor((screen - 2 * air + gap) / step)) * step - gap;
    }
}
