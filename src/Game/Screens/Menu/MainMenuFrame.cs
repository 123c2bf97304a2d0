namespace Twinsight.Game;

/// <summary>The frame that all main menus have; each puts its own part into the screen's body.</summary>
/// <remarks>Of the features only those are seen that exist.</remarks>
public sealed class MainMenuFrame
{
    private MainMenuFrame(ScreenFrame screen, MenuFeatures features, SimpleButton settings, Curtain curtain) =>
        (Screen, Features, Settings, Messages, Curtain) = (screen, features, settings, Badge.Put(settings.Node), curtain);

    public ScreenFrame Screen { get; }

    public MenuFeatures Features { get; }

    public SimpleButton Settings { get; }

    /// <summary>Says how many answers of the support desk the player has not read.</summary>
    public Badge Messages { get; }

    public SimpleButton? Awards { get; private init; }

    public Badge? AwardsBadge { get; private init; }

    public TabBarController? Tabs { get; private init; }

    public Curtain Curtain { get; }

    /// <summary>What the features show in this menu.</summary>
    public List<IMenuBanner> Banners { get; } = [];

    public static MainMenuFrame Put(Node window, MenuFeatures features)
    {
        var screen = ScreenFrame.Put(window, hasBack: false, hasTabs: features.Daily != null);
        var awards = features.Awards == null ? null : Buttons.Round(screen.Right, "trophy");
        return new MainMenuFrame(screen, features, Buttons.Round(screen.Left, "gear"), Curtain.Put(window))
        {
            Awards = awards,
            AwardsBadge = awards == null ? null : Badge.Put(awards.Node),
            Tabs = features.Daily == null ? null
                : TabBar.Put(window, (TabBarButtonType.Main, "home", "main_title"), (TabBarButtonType.DailyChallenge, "calendar", "daily_title")),
        };
    }

    /// <summary>Puts a feature's banner into a place.</summary>
    /// <remarks>What is not known yet comes with the next menu, unless its place is kept: it would push aside what the player is about to press.</remarks>
    public void PutBanner(IMenuFeature feature, Node place)
    {
        place.Active = feature.IsKnown || feature.KeepsPlace;
        if (place.Active) Banners.Add(feature.PutBanner(place));
    }
}
