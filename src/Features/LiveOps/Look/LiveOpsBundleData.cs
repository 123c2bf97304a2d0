namespace Twinsight.LiveOps;

/// <summary>How an event looks: its pictures, colours and numbers, as its resource pack has them. The layout of its screens is the game's own.</summary>
public sealed class LiveOpsBundleData
{
    private List<QualityAward>? _awards;

    public Picture? EventIcon { get; init; }

    public Picture? EventIconWithBack { get; init; }

    /// <summary>The two colours of everything that is the event's own.</summary>
    public SKColor EventTopColor { get; init; }

    /// <inheritdoc cref="EventTopColor"/>
    public SKColor EventBottomColor { get; init; }

    /// <summary>Whether the icon stands on these colours where the event is over.</summary>
    public bool UseCustomBack { get; init; }

    /// <summary>What can be won, from grade 1 on.</summary>
    public List<QualityAward> QualityAwards { get; init; } = [];

    /// <summary>An older form of the awards: their frames.</summary>
    public List<RewardFrameAsset> FrameAssets { get; init; } = [];

    /// <summary>An older form of the awards: their pictures, from the lowest grade on, each in its place.</summary>
    public Picture?[] CustomAwards { get; init; } = [];

    public List<ThemeData> ThemeSettings { get; init; } = [];

    /// <summary>The event's own colours in all themes of the game, by the keys of its screens.</summary>
    public List<LiveOpCustomColor> CustomColors { get; init; } = [];

    /// <summary>Only events with a path have it.</summary>
    public MapVisualSettings? Map { get; init; }

    /// <summary>Only events with postcards have it.</summary>
    public PostcardVisualSettings? Postcards { get; init; }

    public LiveOpsTutorialPages Tutorial { get; init; } = new();

    /// <summary>What can be won, in either form.</summary>
    public IReadOnlyList<QualityAward> GetCustomAwards()
    {
        if (QualityAwards.Count > 0) return QualityAwards;
        // The highest frame belongs to the last picture.
        return _awards ??= [.. FrameAssets.OrderByDescending(static frame => frame.FrameStyle)
            .Zip(Enumerable.Reverse(CustomAwards),
                static (frame, picture) => new QualityAward { Quality = frame.FrameStyle, Sprite = picture, Frame = frame.FrameSprite })];
    }

    /// <summary>What can be won as a grade; null when there is none.</summary>
    public QualityAward? FindAward(int quality) => GetCustomAwards().FirstOrDefault(award => award.Quality == quality);

    /// <summary>The name of the event's own colours for a theme of the game, in any letter case; null when it has none.</summary>
    public string? GetThemeSettingsPath(string themeName) =>
        ThemeSettings.Find(theme => themeName.Equals(theme.ThemeName, StringComparison.OrdinalIgnoreCase))?.ThemePath;
}

/// <summary>Something that can be won in an event.</summary>
public sealed class QualityAward
{
    /// <summary>Its grade: 1 for bronze or the first postcard.</summary>
    public int Quality { get; init; }

    public Picture? Sprite { get; init; }

    public Picture? Frame { get; init; }
}

/// <summary>The frame of a grade.</summary>
public sealed class RewardFrameAsset
{
    public int FrameStyle { get; init; }

    public Picture? FrameSprite { get; init; }
}

/// <summary>Names the event's own colours for one theme of the game: an asset of the same pack.</summary>
public sealed record ThemeData(string ThemeName, string ThemePath);

/// <summary>A colour of the event for something that the game names.</summary>
public sealed record LiveOpCustomColor(string Key, SKColor Color);

/// <summary>What the menu shows of an event, as its banner pack has it.</summary>
public sealed class LiveOpsBannerData
{
    public Picture? EventIcon { get; init; }

    public SKColor TopColor { get; init; }

    public SKColor BottomColor { get; init; }

    /// <summary>The banner of an event without such a pack.</summary>
    internal static LiveOpsBannerData Of(LiveOpsBundleData look) =>
        new() { EventIcon = look.EventIcon, TopColor = look.EventTopColor, BottomColor = look.EventBottomColor };
}

/// <summary>What explains an event to its players, page by page.</summary>
public sealed class LiveOpsTutorialPages
{
    public List<TutorialPage> Pages { get; init; } = [];
}

/// <summary>A picture that explains something, and the key of the words below it.</summary>
public sealed class TutorialPage
{
    public int Id { get; init; }

    public Picture? Picture { get; init; }

    public string TextKey { get; init; } = "";
}
