namespace Twinsight.LiveOps;

public sealed partial class LiveOpsController
{
    /// <summary>How the current event looks; null as long as that is not known.</summary>
    public LiveOpsBundleData? CurrentEventBundleData => _currentEvent?.BundleData;

    /// <summary>The event's two colours; transparent as long as they are not known.</summary>
    public (SKColor Top, SKColor Bottom) GetMainColors()
    {
        if (CurrentEventBundleData is not { } look) return (SKColor.Empty, SKColor.Empty);
        return ThemeManager.GetColorStatic(LiveOpsColors.Top, out var top) && ThemeManager.GetColorStatic(LiveOpsColors.Bottom, out var bottom)
            ? (top, bottom)
            : (look.EventTopColor, look.EventBottomColor);
    }

    /// <param name="withBack">Whether it stands on a ground of its own.</param>
    public Picture? GetIcon(bool withBack) => withBack ? CurrentEventBundleData?.EventIconWithBack : CurrentEventBundleData?.EventIcon;

    /// <summary>The picture of an award of the current event; null when there is none of that grade.</summary>
    public Picture? GetCustomAward(int quality) => FindAward(quality)?.Sprite;

    /// <summary>The frame that belongs to a grade.</summary>
    public Picture? GetFrame(int quality) => FindAward(quality)?.Frame;

    /// <summary>The small picture of a level; null when the event has none.</summary>
    public Texture? GetLevelPreview(LiveOpsLevel level) =>
        _currentEvent?.Config.level_pack is { } pack ? ResourceManager.LoadLevelPreviewQvrSprite(level.LevelId, pack.id) : null;

    private QualityAward? FindAward(int quality) => CurrentEventBundleData?.GetCustomAwards().FirstOrDefault(award => award.Quality == quality);
}
