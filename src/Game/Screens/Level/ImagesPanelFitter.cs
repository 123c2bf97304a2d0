namespace Twinsight.Game;

/// <summary>Positions a level's two pictures and the hint button as <see cref="LevelPictureLayout"/> has computed.</summary>
/// <remarks>Space that is left over is distributed between all elements, including the status bar.</remarks>
public sealed class ImagesPanelFitter(IReadOnlyList<Print> prints, StatusBarFrame frame, Node lamp, AdaptiveBannerRect banner, ScreenBackground background)
    : Component
{
    private const float MaxLowered = 80;

    protected override void OnResize() => UpdateLayout();

    /// <summary>Updates the positions. Call this when the banner has appeared or disappeared.</summary>
    public void UpdateLayout()
    {
        background.CoveredHeight = banner.Height;
        var layout = LevelPictureLayout.In(Node.Size, banner.Height);
        var (size, all, isAside) = (layout.Size, layout.TotalSize, layout.HasHintButtonBeside);
        float room = Node.Height - LevelPictureLayout.StatusBarBottom - banner.Height, free = room - all.Y - (isAside ? 0 : lamp.Height);
        float between = isAside ? 0 : Math.Clamp(free * 0.28f, LevelPictureLayout.MinSpaceBetween, Measures.Of(40, phone: 24));
        float spare = Math.Max(0, free - between - LevelPictureLayout.MinSpaceAbove - LevelPictureLayout.GetMinSpaceBelow(banner.Height));
        float lowered = Measures.IsPhone ? 0 : Math.Min(spare * 0.3f, MaxLowered);
        frame.LowerCard(lowered);
        float top = LevelPictureLayout.StatusBarBottom + lowered + LevelPictureLayout.MinSpaceAbove + (spare - lowered) * 0.3f;
        float left = (Node.Width - all.X - (isAside ? LevelPictureLayout.HintButtonRoom : 0)) / 2;
        prints[0].Node.At(left, top, size.X, size.Y);
        if (layout.IsStacked) prints[1].Node.At(left, top + size.Y + layout.Gap, size.X, size.Y);
        else prints[1].Node.At(left + size.X + layout.Gap, top, size.X, size.Y);
        if (isAside) lamp.At(left + all.X + LevelPictureLayout.MinSpaceBetween, top + (size.Y - lamp.Height) / 2, lamp.Width, lamp.Height);
        else lamp.At((Node.Width - lamp.Width) / 2, top + all.Y + between, lamp.Width, lamp.Height);
    }
}
