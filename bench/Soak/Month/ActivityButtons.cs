using Twinsight.Game;
using Twinsight.LiveOps;
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Bench.Soak.Month;

/// <summary>The activities that a simulated player chooses from.</summary>
internal enum Errand { Ladder, Day, Event, Tournament, Goals, Cabinet, Calendar, Pieces, Crown, Again }

/// <summary>Finds the buttons of the menu that lead to the activities.</summary>
internal static class ActivityButtons
{
    /// <summary>Returns the button of an activity; null if the menu has none or it is not visible.</summary>
    public static Way? Find(Errand errand, List<Way> ways)
    {
        Node? place = PlaceOf(errand), keys = PlaceOf(Errand.Pieces);
        foreach (var way in ways)
        {
            bool isIt = errand switch
            {
                // While keys for the next picture are missing, the main button leads to the pictures in pieces, which give keys.
                Errand.Ladder => way.Node.Get<Control>() is { IsMain: true } && (keys == null || !way.Node.IsWithin(keys)),
                Errand.Cabinet => way.Node.Name == "trophy",
                Errand.Calendar => way.Node.Name == nameof(TabBarButtonType.DailyChallenge),
                _ => place != null && way.Node.IsWithin(place),
            };
            if (isIt) return way;
        }
        return null;
    }

    /// <summary>Returns the part of the menu that belongs to an activity, even if it is scrolled out of view; null if there is none.</summary>
    public static Node? PlaceOf(Errand errand) => errand switch
    {
        Errand.Day => FindVisible<DailyChallengeBanner>()?.Node,
        Errand.Event => FindVisible<LiveOpsBannerView>()?.Node,
        Errand.Tournament => FindVisible<SlotsBannerView>()?.Node,
        Errand.Goals => FindVisible<TodaysGoalsWidgetView>()?.Node,
        Errand.Pieces => FindVisible<MainMenuPaintpairView>()?.PlayPictavoLevel.Node,
        _ => null,
    };

    private static T? FindVisible<T>() where T : Component => App.Current.Root.AllBelow<T>().Find(static banner => banner.Node.ActiveInTree);
}
