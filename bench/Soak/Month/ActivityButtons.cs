using Twinsight.Game;
using Twinsight.LiveOps;
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Bench.Soak.Month;

/// <summary>The activities that a simulated player chooses from.</summary>
internal enum Activity { Ladder, Day, Event, Tournament, Goals, Cabinet, Calendar, Pieces, Crown, Again }

/// <summary>Finds the buttons of the menu that lead to the activities.</summary>
internal static class ActivityButtons
{
    /// <summary>Whether the menu has a banner for today's goals, even if it is hidden. A menu that opened before the goals were loaded has none.</summary>
    public static bool HasGoalsBanner => App.Current.Root.AllBelow<TodaysGoalsWidgetView>(inactive: true).Count > 0;

    /// <summary>Returns the button of an activity; null if the menu has none or it is not visible.</summary>
    public static ClickTarget? Find(Activity activity, List<ClickTarget> targets)
    {
        Node? place = PlaceOf(activity), keys = PlaceOf(Activity.Pieces);
        foreach (var target in targets)
        {
            bool isIt = activity switch
            {
                // While keys for the next picture are missing, the main button leads to the pictures in pieces, which give keys.
                Activity.Ladder => target.Node.Get<Control>() is { IsMain: true } && (keys == null || !target.Node.IsWithin(keys)),
                Activity.Cabinet => target.Node.Name == "trophy",
                Activity.Calendar => target.Node.Name == nameof(TabBarButtonType.DailyChallenge),
                _ => place != null && target.Node.IsWithin(place),
            };
            if (isIt) return target;
        }
        return null;
    }

    /// <summary>Returns the part of the menu that belongs to an activity, even if it is scrolled out of view; null if there is none.</summary>
    public static Node? PlaceOf(Activity activity) => activity switch
    {
        Activity.Day => FindVisible<DailyChallengeBanner>()?.Node,
        Activity.Event => FindVisible<LiveOpsBannerView>()?.Node,
        Activity.Tournament => FindVisible<SlotsBannerView>()?.Node,
        Activity.Goals => FindVisible<TodaysGoalsWidgetView>()?.Node,
        Activity.Pieces => FindVisible<MainMenuPaintpairView>()?.PlayPictavoLevel.Node,
        _ => null,
    };

    private static T? FindVisible<T>() where T : Component => App.Current.Root.AllBelow<T>().Find(static banner => banner.Node.ActiveInTree);
}
