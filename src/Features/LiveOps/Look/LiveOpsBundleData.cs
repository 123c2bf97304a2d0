namespace Twinsight.LiveOps;

/// <summary>The look of an event, as defined in its resource pack: pictures, colours and sizes. The layout of the screens is part of the game.</summary>
public sealed class LiveOpsBundleData
{
    private List<QualityAward>? _awards;

    public Picture? EventIcon { get; init; }

    public Picture? EventIconWithBack { get; init; }

    /// <summary>One of the event's two main colours.</summary>
    public SKColor EventTopColor { get; init; }

    /// <inheritdoc cref="EventTopColor"/>
    public SKColor EventBottomColor { get; init; }

    /// <summary>Whether the popup for an event whose time is over shows the icon on the event's main colours.</summary>
    public bool UseCustomBack { get; init; }

    /// <summary>The awards that can be won, from quality 1.</summary>
    public List<QualityAward> QualityAwards { get; init; } = [];

    /// <summary>The frames of the awards, in an older format of the pack.</summary>
    public List<RewardFrameAsset> FrameAssets { get; init; } = [];

    /// <summary>The pictures of the awards from the lowest quality, in an older format of the pack.</summary>
    public Picture?[] CustomAwards { get; init; } = [];

    public List<ThemeData> ThemeSettings { get; init; } = [];

    /// <summary>The event's own colours for all themes of the game, by colour key.</summary>
    public List<LiveOpCustomColor> CustomColors { get; init; } = [];

    /// <summary>The look of the map; null for events without a path.</summary>
    public MapVisualSettings? Map { get; init; }

    /// <summary>The look of the event's postcards; null for events without postcards.</summary>
    public PostcardVisualSettings? Postcards { get; init; }

    public LiveOpsTutorialPages Tutorial { get; init; } = new();

    /// <summary>Returns the awards, from either format of the pack.</summary>
    public IReadOnlyList<QualityAward> GetCustomAwards()
    {
        if (QualityAwards.Count > 0) return QualityAwards;
        // The frame with the highest quality belongs to the last picture.
        return _awards ??= [.. FrameAssets.OrderByDescending(static frame => frame.FrameStyle)
            .Zip(Enumerable.Reverse(CustomAwards),
                static (frame, picture) => new QualityAward { Quality = frame.FrameStyle, Sprite = picture, Frame = frame.FrameSprite })];
    }

    /// <summary>Returns the award of a quality; null when there is none.</summary>
    public QualityAward? FindAward(int quality) => GetCustomAwards().FirstOrDefault(award => award.Quality == quality);

    /// <summary>Returns the name of the event's settings for a theme of the game, ignoring case; null when there are none.</summary>
    public string? GetThemeSettingsPath(string themeName) =>
        ThemeSettings.Find(theme => themeName.Equals(theme.ThemeName, StringComparison.OrdinalIgnoreCase))?.ThemePath;
}

/// <summary>An award that can be won in an event.</summary>
public sealed class QualityAward
{
    /// <summary>The quality, from 1 for bronze or the first postcard.</summary>
    public int Quality { get; init; }

    public Picture? Sprite { get; init; }

    public Picture? Frame { get; init; }
}

/// <summary>The frame for awards of one quality.</summary>
public sealed class RewardFrameAsset
{
    public int FrameStyle { get; init; }

    public Picture? FrameSprite { get; init; }
}

/// <summary>Names the asset in the same pack that holds the event's settings for a theme of the game.</summary>
public sealed record ThemeData(string ThemeName, string ThemePath);

/// <summary>A colour of the event for one of the game's colour keys.</summary>
public sealed record LiveOpCustomColor(string Key, SKColor Color);

/// <summary>The content of an event's banner in the menu, as defined in its banner pack.</summary>
public sealed class LiveOpsBannerData
{
    public Picture? EventIcon { get; init; }

    public SKColor TopColor { get; init; }

    public SKColor BottomColor { get; init; }

    /// <summary>Returns the banner of an event that has no banner pack.</summary>
    internal static LiveOpsBannerData Of(LiveOpsBundleData look) =>
        new() { EventIcon = look.EventIcon, TopColor = look.EventTopColor, BottomColor = look.EventBottomColor };
}

/// <summary>The tutorial pages of an event.</summary>
public sealed class LiveOpsTutorialPages
{
    public List<TutorialPage> Pages { get; init; } = [];
}

/// <summary>A tutorial page: a picture and the key of the text below it.</summary>
public sealed class TutorialPage
{
    public int Id { get; init; }

    public Picture? Picture { get; init; }

    public string TextKey { get; init; } = "";
}
