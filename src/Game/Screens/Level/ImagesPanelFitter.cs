namespace Twinsight.Game;

/// <summary>Positions a level's two pictures and the hint button as <see cref="LevelFit"/> has computed.</summary>
/// <remarks>Space that is left over is distributed between all elements, including the status bar.</remarks>
public sealed class ImagesPanelFitter(IReadOnlyList<Print> prints, StatusBarFrame frame, Node lamp, AdaptiveBannerRect banner, Ground ground) : Component
{
    private const float MaxLowered = 80;

    protected override void OnResize() => UpdateLayout();

    /// <summary>Updates the positions. Call this when the banner has appeared or disappeared.</summary>
    public void UpdateLayout()
    {
        ground.CoveredHeight = banner.Height;
        var fit = LevelFit.In(Node.Size, banner.Height);
        var (size, all, isAside) = (fit.Size, fit.TotalSize, fit.HasLampAside);
        float room = Node.Height - LevelFit.StatusBarBottom - banner.Height, free = room - all.Y - (isAside ? 0 : lamp.Height);
        float between = isAside ? 0 : Math.Clamp(free * 0.28f, LevelFit.MinSpaceBetween, Measures.Of(40, phone: 24));
        float spare = Math.Max(0, free - between - LevelFit.MinSpaceAbove - LevelFit.GetMinSpaceBelow(banner.Height));
        float lowered = Measures.IsPhone ? 0 : Math.Min(spare * 0.3f, MaxLowered);
        frame.LowerCard(lowered);
        float top = LevelFit.StatusBarBottom + lowered + LevelFit.MinSpaceAbove + (spare - lowered) * 0.3f;
        float left = (Node.Width - all.X - (isAside ? LevelFit.HintButtonRoom : 0)) / 2;
        prints[0].Node.At(left, top, size.X, size.Y);
        if (fit.IsStacked) prints[1].Node.At(left, top + size.Y + fit.Gap, size.X, size.Y);
        else prints[1].Node.At(left + size.X + fit.Gap, top, size.X, size.Y);
        if (isAside) lamp.At(left + all.X + LevelFit.MinSpaceBetween, top + (size.Y - lamp.Height) / 2, lamp.Width, lamp.Height);
        else lamp.At((Node.Width - lamp.Width) / 2, top + all.Y + between, lamp.Width, lamp.Height);
    }
}
