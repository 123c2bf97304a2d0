namespace Twinsight.Framework.UI.Screens;

/// <summary>
/// How a level's two prints lie, as large as status bar, lamp and banner let them be: side by side or one above the other. In a window
/// so low that the lamp would take much of them, it stands beside them.
/// </summary>
/// <param name="Size">Of one print, with its frame.</param>
public readonly record struct LevelFit(Vector2 Size, bool IsStacked, bool HasLampAside)
{
    private const float Proportions = 1.6f, GapBeside = 20, GapStacked = 8, MuchLarger = 1.15f;

    /// <summary>From the window's upper edge to the lower edge of the status bar.</summary>
    public static float Bar => Measures.Of(164, phone: 88);

    /// <summary>The hint button's width and height.</summary>
    public static float Lamp => Measures.Of(92, phone: 54);

    /// <summary>Least room above the prints.</summary>
    public static float LeastAbove => Measures.Of(12, phone: 4);

    /// <summary>Least room between prints and lamp.</summary>
    public static float LeastBetween => Measures.Of(16, phone: 8);

    /// <summary>Room that a lamp beside the prints takes: its price hangs over its edge.</summary>
    public static float LampRoom => Lamp * 1.5f + LeastBetween;

    /// <summary>Between the prints.</summary>
    public float Gap => IsStacked ? GapStacked : GapBeside;

    /// <summary>Of both prints together.</summary>
    public Vector2 Both => IsStacked ? new Vector2(Size.X, 2 * Size.Y + Gap) : new Vector2(2 * Size.X + Gap, Size.Y);

    private static float Frames => 2 * PrintPlace.LevelFrame;

    /// <summary>Least room below everything.</summary>
    public static float LeastBelow(float banner) => Measures.Of(banner > 0 ? 12 : 20, phone: 16);

    /// <param name="banner">The height of the one at the lower edge, if there is one.</param>
    public static LevelFit In(Vector2 screen, float banner = 0)
    {
        float width = screen.X - 2 * Measures.Of(24, phone: 16), most = screen.Y - Bar - banner - LeastAbove - LeastBelow(banner);
        float mostOverLamp = most - LeastBetween - Lamp;
        float beside = Beside(width, mostOverLamp), stacked = Math.Min(width, WidthOf((mostOverLamp - GapStacked) / 2));
        float besideLamp = Beside(width - LampRoom, most);
        bool hasLampAside = besideLamp > Math.Max(beside, stacked) * MuchLarger, isStacked = !hasLampAside && stacked > beside;
        float print = hasLampAside ? besideLamp : isStacked ? stacked : beside;
        return new LevelFit(new Vector2(print, (print - Frames) / Proportions + Frames), isStacked, hasLampAside);
    }

    private static float Beside(float width, float height) => Math.Min((width - GapBeside) / 2, WidthOf(height));

    private static float WidthOf(float high) => (high - Frames) * Proportions + Frames;
}
