namespace Twinsight.Game;

/// <summary>The common frame of all main menus. Each menu adds its own content to the body of the screen.</summary>
/// <remarks>Only features that exist are shown.</remarks>
public sealed class MainMenuFrame
{
    private MainMenuFrame(ScreenFrame screen, MenuFeatures features, SimpleButton settings, ScreenCover cover) =>
        (Screen, Features, Settings, Messages, Cover) = (screen, features, settings, Badge.Put(settings.Node), cover);

    public ScreenFrame Screen { get; }

    public MenuFeatures Features { get; }

    public SimpleButton Settings { get; }

    /// <summary>The number of unread messages from the support.</summary>
    public Badge Messages { get; }

    public SimpleButton? Awards { get; private init; }

    public Badge? AwardsBadge { get; private init; }

    public TabBarController? Tabs { get; private init; }

    public ScreenCover Cover { get; }

    /// <summary>The features' banners in this menu.</summary>
    public List<IMenuBanner> Banners { get; } = [];

    public static MainMenuFrame Put(Node window, MenuFeatures features)
    {
        var screen = ScreenFrame.Put(window, hasBack: false, hasTabs: features.Daily != null);
        var awards = features.Awards == null ? null : Buttons.Round(screen.Right, "trophy");
        return new MainMenuFrame(screen, features, Buttons.Round(screen.Left, "gear"), ScreenCover.Put(window))
        {
            Awards = awards,
            AwardsBadge = awards == null ? null : Badge.Put(awards.Node),
            Tabs = features.Daily == null ? null
                : TabBar.Put(window, (TabBarButtonType.Main, "home", "main_title"), (TabBarButtonType.DailyChallenge, "calendar", "daily_title")),
        };
    }

    /// <summary>Adds a feature's banner to a node.</summary>
    /// <remarks>A feature that isn't ready is left out, unless its place is reserved: a late banner would move what the player wants to press.</remarks>
    public void PutBanner(IMenuFeature feature, Node place)
    {
        place.Active = feature.IsReady || feature.HasPlaceholder;
        if (place.Active) Banners.Add(feature.PutBanner(place));
    }
}
