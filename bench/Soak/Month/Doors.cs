using Twinsight.Game;
using Twinsight.LiveOps;
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Bench.Soak.Month;

/// <summary>What a player may come for.</summary>
internal enum Errand { Ladder, Day, Event, Tournament, Goals, Cabinet, Calendar, Pieces, Crown, Again }

/// <summary>Knows by which button of the menu one gets to each thing that there is to do.</summary>
internal static class Doors
{
    /// <summary>The button of an errand; null while the menu has none, or not in view.</summary>
    public static Way? Find(Errand errand, List<Way> ways)
    {
        Node? place = PlaceOf(errand), keys = PlaceOf(Errand.Pieces);
        foreach (var way in ways)
        {
            bool isIt = errand switch
            {
                // As long as keys are on their way to the next picture, the menu puts forward where more can be earned.
                Errand.Ladder => way.Node.Get<Control>() is { IsMain: true } && (keys == null || !way.Node.IsWithin(keys)),
                Errand.Cabinet => way.Node.Name == "trophy",
                Errand.Calendar => way.Node.Name == nameof(TabBarButtonType.DailyChallenge),
                _ => place != null && way.Node.IsWithin(place),
            };
            if (isIt) return way;
        }
        return null;
    }

    /// <summary>Where the menu speaks of a feature, in view or not; null when it says nothing of it.</summary>
    public static Node? PlaceOf(Errand errand) => errand switch
    {
        Errand.Day => Seen<DailyChallengeBanner>()?.Node,
        Errand.Event => Seen<LiveOpsBannerView>()?.Node,
        Errand.Tournament => Seen<SlotsBannerView>()?.Node,
        Errand.Goals => Seen<TodaysGoalsWidgetView>()?.Node,
        Errand.Pieces => Seen<MainMenuPaintpairView>()?.PlayPictavoLevel.Node,
        _ => null,
    };

    private static T? Seen<T>() where T : Component => App.Current.Root.AllBelow<T>().Find(static banner => banner.Node.ActiveInTree);
}
