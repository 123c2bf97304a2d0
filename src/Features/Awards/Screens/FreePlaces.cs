namespace Twinsight.Awards;

/// <summary>Dashed outlines of what may stand on a board or hang from it one day.</summary>
internal static class FreePlaces
{
    public static float MedalSize => Measures.Of(124, phone: 88);

    /// <summary>A cup on its shelf.</summary>
    public static Node PutCup(Node shelf, int index) => PutOutline(shelf, index, "no-cup", 0, ChallengeCellView.CupSize, ChallengeCellView.CupSize);

    /// <summary>A medal or postcard on its peg.</summary>
    public static Node PutMedal(Node rail, int index)
    {
        var place = PutOutline(rail, index, index == 1 ? "no-medal" : "no-postcard", Wood.Height / 2, MedalSize, MedalSize * 1.1f);
        Wood.PutPeg(place, 0);
        return place;
    }

    private static Node PutOutline(Node row, int index, string shape, float top, float width, float height)
    {
        var place = AwardsRow.PutPlace(row, index);
        var outline = new Image(App.Current.Resources.Load<SvgPicture>("drawings/awards/" + shape)) { Fit = PictureFit.Inside, CatchesInput = false };
        new Node("Outline", place).Add(outline).In(AwardsThemeColorsKey.awards_events_empty_icon).AtMiddle(top, width, height);
        return place;
    }
}
