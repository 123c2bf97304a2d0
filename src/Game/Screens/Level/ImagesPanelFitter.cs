namespace Twinsight.Game;

/// <summary>Makes a level's two pictures as large as the screen has room for between the status bar, the hint button and the banner.</summary>
/// <remarks>
/// They lie side by side or one above the other. In a window so low that the hint button would take much of them, it stands beside them.
/// Room that they can't use is shared out between everything, from the status bar's card on down.
/// </remarks>
public sealed class ImagesPanelFitter(IReadOnlyList<Print> prints, StatusBarFrame frame, Node lamp, AdaptiveBannerRect banner) : Component
{
    private const float Proportions = 1.6f, WidestBeside = 654, GapBeside = 20, GapStacked = 8, MuchLarger = 1.15f, MostLowered = 80;

    protected override void OnResize() => Fit();

    /// <summary>To be called when the banner has come or gone.</summary>
    public void Fit()
    {
        float width = Node.Width, side = Measures.Of(24, phone: 16);
        float leastAbove = Measures.Of(12, phone: 4), leastBetween = Measures.Of(16, phone: 8),
            leastBelow = Measures.Of(banner.Height > 0 ? 12 : 20, phone: 16);
        float room = Node.Height - StatusBarFrame.Height - banner.Height, most = room - leastAbove - leastBelow,
            mostOverLamp = most - leastBetween - lamp.Height;
        // The price hangs over the lamp's edge.
        float lampRoom = lamp.Width * 1.5f + leastBetween;

        float beside = Beside(width - 2 * side, mostOverLamp);
        float stacked = Math.Min(width - 2 * side, WidthOf((mostOverLamp - GapStacked) / 2));
        float besideLamp = Beside(width - 2 * side - lampRoom, most);
        bool hasLampAside = besideLamp > Math.Max(beside, stacked) * MuchLarger, isStacked = !hasLampAside && stacked > beside;
        float gap = isStacked ? GapStacked : GapBeside, print = hasLampAside ? besideLamp : isStacked ? stacked : beside, high = HeightOf(print);
        var all = isStacked ? new Vector2(print, 2 * high + gap) : new Vector2(2 * print + gap, high);

        float free = room - all.Y - (hasLampAside ? 0 : lamp.Height), between = hasLampAside
            ? 0
            : Math.Clamp(free * 0.28f, leastBetween, Measures.Of(40, phone: 24));
        float spare = Math.Max(0, free - between - leastAbove - leastBelow), lowered = Measures.IsPhone ? 0 : Math.Min(spare * 0.3f, MostLowered);
        frame.Lower(lowered);
        float top = StatusBarFrame.Height + lowered + leastAbove + (spare - lowered) * 0.3f, left = (width - all.X - (hasLampAside ? lampRoom : 0)) / 2;
        prints[0].Node.At(left, top, print, high);
        if (isStacked) prints[1].Node.At(left, top + high + gap, print, high);
        else prints[1].Node.At(left + print + gap, top, print, high);
        if (hasLampAside) lamp.At(left + all.X + leastBetween, top + (high - lamp.Height) / 2, lamp.Width, lamp.Height);
        else lamp.At((width - lamp.Width) / 2, top + all.Y + between, lamp.Width, lamp.Height);
    }

    private static float Beside(float width, float height) => Math.Min(Math.Min((width - GapBeside) / 2, WidestBeside), WidthOf(height));

    private static float Frames => 2 * Measures.Of(7, phone: 5);

    private static float WidthOf(float high) => (high - Frames) * Proportions + Frames;

    private static float HeightOf(float wide) => (wide - Frames) / Proportions + Frames;
}
