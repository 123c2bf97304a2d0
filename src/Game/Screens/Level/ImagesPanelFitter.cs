namespace Twinsight.Game;

/// <summary>Makes a level's two pictures as large as the screen has room for between the status bar, the hint button and the banner.</summary>
public sealed class ImagesPanelFitter(IReadOnlyList<Print> prints, Node lamp, AdaptiveBannerRect banner) : Component
{
    private const float Proportions = 1.6f, WidestBeside = 654;

    protected override void OnResize() => Fit();

    /// <summary>To be called when the banner has come or gone.</summary>
    public void Fit()
    {
        float width = Node.Width, height = Node.Height;
        bool isStacked = height > width;
        float gap = isStacked ? 8 : 20, side = Measures.Of(24, phone: 16);
        float leastAbove = Measures.Of(12, phone: 4), leastBetween = Measures.Of(16, phone: 8), leastBelow = Measures.Of(12, phone: 16);
        float room = height - StatusBarFrame.Height - lamp.Height - banner.Height;
        float most = room - leastAbove - leastBetween - leastBelow;

        float print = isStacked
            ? Math.Min(width - 2 * side, WidthOf((most - gap) / 2))
            : Math.Min(Math.Min((width - 2 * side - gap) / 2, WidestBeside), WidthOf(most));
        float high = HeightOf(print);
        var all = isStacked ? new Vector2(print, 2 * high + gap) : new Vector2(2 * print + gap, high);

        float free = room - all.Y, between = Math.Clamp(free * 0.28f, leastBetween, Measures.Of(40, phone: 24));
        float top = StatusBarFrame.Height + Math.Max(leastAbove, (free - between) / 4), left = (width - all.X) / 2;
        prints[0].Node.At(left, top, print, high);
        if (isStacked) prints[1].Node.At(left, top + high + gap, print, high);
        else prints[1].Node.At(left + print + gap, top, print, high);
        lamp.At((width - lamp.Width) / 2, top + all.Y + between, lamp.Width, lamp.Height);
    }

    private static float Frames => 2 * Measures.Of(7, phone: 5);

    private static float WidthOf(float high) => (high - Frames) * Proportions + Frames;

    private static float HeightOf(float wide) => (wide - Frames) / Proportions + Frames;
}
