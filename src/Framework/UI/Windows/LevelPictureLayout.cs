namespace Twinsight.Framework.UI.Screens;

/// <summary>
/// The layout of a level's two pictures. They are side by side or one above the other, depending on which makes them
/// larger between the status bar, the hint button and the banner. In a low window, the hint button is beside them.
/// </summary>
/// <param name="Size">The size of one picture, including its frame.</param>
public readonly record struct LevelPictureLayout(Vector2 Size, bool IsStacked, bool HasHintButtonBeside)
{
    private const float Proportions = 1.6f, GapBeside = 20, GapStacked = 8, MuchLarger = 1.15f;

    /// <summary>The distance from the upper edge of the window to the lower edge of the status bar.</summary>
    public static float StatusBarBottom => Measures.Of(164, phone: 88);

    /// <summary>The width and height of the hint button.</summary>
    public static float HintButtonSize => Measures.Of(92, phone: 54);

    /// <summary>The minimum space above the pictures.</summary>
    public static float MinSpaceAbove => Measures.Of(12, phone: 4);

    /// <summary>The minimum space between the pictures and the hint button.</summary>
    public static float MinSpaceBetween => Measures.Of(16, phone: 8);

    /// <summary>The width needed for a hint button beside the pictures, including its price label, which is wider than the button.</summary>
    public static float HintButtonRoom => HintButtonSize * 1.5f + MinSpaceBetween;

    /// <summary>The space between the two pictures.</summary>
    public float Gap => IsStacked ? GapStacked : GapBeside;

    /// <summary>The size of both pictures together.</summary>
    public Vector2 TotalSize => IsStacked ? new Vector2(Size.X, 2 * Size.Y + Gap) : new Vector2(2 * Size.X + Gap, Size.Y);

    private static float Frames => 2 * PrintPlace.LevelFrame;

    /// <summary>Returns the minimum space below everything.</summary>
    public static float GetMinSpaceBelow(float banner) => Measures.Of(banner > 0 ? 12 : 20, phone: 16);

    /// <param name="banner">The height of the banner at the lower edge; 0 if there is none.</param>
    public static LevelPictureLayout In(Vector2 screen, float banner = 0)
    {
        float width = screen.X - 2 * Measures.Of(24, phone: 16), most = screen.Y - StatusBarBottom - banner - MinSpaceAbove - GetMinSpaceBelow(banner);
        float mostOverLamp = most - MinSpaceBetween - HintButtonSize;
        float beside = Beside(width, mostOverLamp), stacked = Math.Min(width, WidthOf((mostOverLamp - GapStacked) / 2));
        float besideLamp = Beside(width - HintButtonRoom, most);
        bool hasHintButtonBeside = besideLamp > Math.Max(beside, stacked) * MuchLarger, isStacked = !hasHintButtonBeside && stacked > beside;
        float print = hasHintButtonBeside ? besideLamp : isStacked ? stacked : beside;
        return new LevelPictureLayout(new Vector2(print, (print - Frames) / Proportions + Frames), isStacked, hasHintButtonBeside);
    }

    private static float Beside(float width, float height) => Math.Min((width - GapBeside) / 2, WidthOf(height));

    private static float WidthOf(float high) => (high - Frames) * Proportions + Frames;
}
