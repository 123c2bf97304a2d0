namespace Twinsight.DailyChallenge;

/// <summary>Where everything stands on a page of the calendar, for each form of screen.</summary>
/// <param name="Card">What the days lie on.</param>
/// <param name="Day">The size of a day.</param>
/// <param name="Heads">From the weekdays' names down to the first day.</param>
/// <param name="FirstDay">From the card's upper left corner to the first day.</param>
/// <param name="Step">From one day to the next.</param>
/// <param name="Print">The chosen day's picture, which stays where it is as well.</param>
/// <param name="Play">Stays where it is when the pages move, as the arrows do.</param>
internal sealed record CalendarPlaces(
    Rect Title, Rect Cup, Rect Bar, Rect Card, float Day, float Heads, Vector2 FirstDay, Vector2 Step, Rect Print, Rect Play, Vector2 PreviousArrow,
    Vector2 NextArrow)
{
    private const int UsualWeeks = 5, MostWeeks = 6;

    // That of every screen that is wider than high. Above the tabs also an upright one may be, which has no room for two columns.
    private const float LeastWidth = 1024;

    /// <param name="size">Of the page.</param>
    /// <param name="weeks">The rows of the month: 4 to 6.</param>
    public static CalendarPlaces Of(Vector2 size, int weeks = UsualWeeks) =>
        Measures.IsPhone ? Phone(size, weeks) : size.X >= LeastWidth ? Wide(size, weeks) : Upright(size, weeks);

    /// <summary>The month, its cup and the picture on the left, the days on the right.</summary>
    private static CalendarPlaces Wide(Vector2 size, int weeks)
    {
        const float all = 984, main = 460, card = 512, day = 60, arrow = 48;
        float left = (size.X - all) / 2, top = Math.Max(0, (size.Y - 696) / 2), cardLeft = left + all - card;
        return new CalendarPlaces(
            new Rect(left + 84, top + 40, main - 168, 60), new Rect(left + 122, top + 108, 216, 216), new Rect(left + 80, top + 332, 300, 30),
            new Rect(cardLeft, top + 86, card, 94 + 78 * weeks), day, 40, new Vector2(22, 70), new Vector2(68, 78),
            new Rect(left + 130, top + 383, 200, 125), new Rect(left + 70, top + 534, 320, 80), new Vector2(left + 24, top + 46),
            new Vector2(left + main - 24 - arrow, top + 46));
    }

    /// <summary>The month, its cup beside the picture, and the play button above the days, whose rows move together when there are six.</summary>
    private static CalendarPlaces Upright(Vector2 size, int weeks)
    {
        const float card = 600, day = 56, arrow = 48, cup = 236, least = 952, mostMore = 110, print = 200, gap = 28;
        float left = (size.X - card) / 2, middle = size.X / 2, more = Math.Clamp(size.Y - least, 0, mostMore), step = weeks < MostWeeks ? 74 : 62;
        float top = 24 + Math.Max(0, (size.Y - least - more) / 2), below = top + 60 + cup + more;
        float cupLeft = middle - (cup + more + gap + print) / 2;
        return new CalendarPlaces(
            new Rect(left + 70, top, card - 140, 60), new Rect(cupLeft, top + 60, cup + more, cup + more),
            new Rect(middle - 150, below + 2, 300, 30), new Rect(left, below + 168, card, 68 + step * weeks), day, 32, new Vector2(22, 58),
            new Vector2((card - 44 - day) / 6, step), new Rect(cupLeft + cup + more + gap, top + 60 + (cup + more - 125) / 2, print, 125),
            new Rect(middle - 160, below + 56, 320, 80), new Vector2(left, top + 6), new Vector2(left + card - arrow, top + 6));
    }

    /// <summary>The play button last, in reach of the thumb. A month of more weeks takes their room from its cup.</summary>
    private static CalendarPlaces Phone(Vector2 size, int weeks)
    {
        const float edge = 16, day = 38, step = 44, arrow = 40, least = 607, mostMore = 70, print = 128;
        float more = Math.Clamp((size.Y - least) / 2, 0, mostMore), gap = Math.Max(0, size.Y - least - more) / 4;
        float cup = 140 + more - (weeks - UsualWeeks) * step, top = 54 + gap, card = size.X - 2 * edge, middle = size.X / 2, below = top + cup;
        // In a month of six weeks the bar is higher than now, and must not meet the picture.
        float height = 42 + step * weeks, cupLeft = middle - (cup + print) / 2, printTop = top + Math.Min((cup - 80) / 2, cup - step - 84);
        return new CalendarPlaces(
            new Rect(60, 12, size.X - 120, 36), new Rect(cupLeft, top, cup, cup), new Rect(middle - 100, below + 2, 200, 24),
            new Rect(edge, below + 38, card, height), day, 24, new Vector2(12, 36), new Vector2((card - 24 - day) / 6, step),
            new Rect(cupLeft + cup, printTop, print, 80), new Rect(middle - 134, below + 38 + height + 22 + gap, 268, 64), new Vector2(12, 10),
            new Vector2(size.X - 12 - arrow, 10));
    }
}

/// <summary>A rectangle as in a drawing: from the upper left corner, with y downwards.</summary>
internal readonly record struct Rect(float Left, float Top, float Width, float Height)
{
    public Vector2 Middle => new(Left + Width / 2, Top + Height / 2);

    public void Place(Node node) => node.At(Left, Top, Width, Height);
}
