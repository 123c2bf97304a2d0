namespace Twinsight.DailyChallenge;

/// <summary>Where everything stands on a page of the calendar, for each form of screen.</summary>
/// <param name="Bar">On which the cup stands.</param>
/// <param name="Card">What the days lie on.</param>
/// <param name="Day">The size of a day.</param>
/// <param name="Heads">From the weekdays' names down to the first day.</param>
/// <param name="FirstDay">From the card's upper left corner to the first day.</param>
/// <param name="Step">From one day to the next.</param>
/// <param name="Print">The chosen day's picture, which stays where it is when the pages move.</param>
/// <param name="Play">Stays where it is as well, as the arrows do.</param>
internal sealed record CalendarPlaces(
    Rect Title, Rect Cup, Rect Bar, Rect Card, float Day, float Heads, Vector2 FirstDay, Vector2 Step, Rect Print, Rect Play, Vector2 PreviousArrow,
    Vector2 NextArrow)
{
    private const int UsualWeeks = 5, MostWeeks = 6;

    // That of every screen that is wider than high. Above the tabs also an upright one may be, which has no room for two columns.
    private const float LeastWidth = 1024;

    // How much of the cup's square lies above its foot.
    private const float Foot = 0.92f;

    // The upper part of a picture's frame, in which the bar lies.
    private const float Head = 38;

    // From here on the picture has room above the days.
    private const float LeastHigh = 1240;

    // Of all levels' pictures.
    private const float Shape = 1.6f;

    /// <summary>Whether the bar lies in the frame of the picture, instead of being a shelf by itself.</summary>
    public bool IsFramed { get; private init; }

    /// <param name="size">Of the page.</param>
    /// <param name="weeks">The rows of the month: 4 to 6.</param>
    public static CalendarPlaces Of(Vector2 size, int weeks = UsualWeeks) =>
        Measures.IsPhone ? Phone(size, weeks) : size.X >= LeastWidth ? Wide(size, weeks) : size.Y >= LeastHigh ? High(size, weeks) : Upright(size, weeks);

    /// <summary>On the left the month, its cup on the frame of the picture that waits, and the play button, which hangs on it; the days on the right.</summary>
    private static CalendarPlaces Wide(Vector2 size, int weeks)
    {
        const float all = 984, main = 460, card = 512, day = 60, arrow = 48, cup = 204, print = 400;
        float left = (size.X - all) / 2, top = Math.Max(0, (size.Y - 696) / 2), cardLeft = left + all - card, middle = left + main / 2;
        float shelf = top + 94 + Foot * cup, picture = shelf + Head, end = picture + print / Shape;
        return new CalendarPlaces(
            new Rect(left + 84, top + 34, main - 168, 60), new Rect(middle - cup / 2, top + 94, cup, cup), new Rect(middle - print / 2, shelf, print, Head),
            new Rect(cardLeft, top + 86, card, 94 + 78 * weeks), day, 40, new Vector2(22, 70), new Vector2(68, 78),
            new Rect(middle - print / 2, picture, print, print / Shape), new Rect(middle - 160, end - 32, 320, 80), new Vector2(left + 24, top + 40),
            new Vector2(left + main - 24 - arrow, top + 40)) { IsFramed = true };
    }

    /// <summary>The same two parts one below the other, as large as a high and narrow window lets them be.</summary>
    private static CalendarPlaces High(Vector2 size, int weeks)
    {
        const float full = 1540, edge = 32, arrow = 48, inset = 26;
        float scale = Math.Min(1, size.Y / full), card = size.X - 2 * edge, middle = size.X / 2, cup = 300 * scale, print = card * scale;
        float step = 500 * scale / Math.Max(UsualWeeks, weeks), day = Math.Min(76 * scale, step - 8), heads = 48 * scale, firstDay = heads + 28 * scale;
        float above = 60 + Foot * cup + Head + print / Shape + 48, below = firstDay + step * weeks + 8, gap = Math.Max(0, size.Y - above - below) / 3;
        float shelf = gap + 60 + Foot * cup, picture = shelf + Head, end = picture + print / Shape;
        return new CalendarPlaces(
            new Rect(edge + 70, gap, card - 140, 60), new Rect(middle - cup / 2, gap + 60, cup, cup), new Rect(middle - print / 2, shelf, print, Head),
            new Rect(edge, gap + above + gap, card, below), day, heads, new Vector2(inset, firstDay), new Vector2((card - 2 * inset - day) / 6, step),
            new Rect(middle - print / 2, picture, print, print / Shape), new Rect(middle - 160, end - 32, 320, 80),
            new Vector2(edge, gap + 6), new Vector2(edge + card - arrow, gap + 6)) { IsFramed = true };
    }

    /// <summary>The cup and the picture side by side on one shelf, and the play button above the days, whose rows move together when there are six.</summary>
    private static CalendarPlaces Upright(Vector2 size, int weeks)
    {
        const float card = 600, day = 56, arrow = 48, cup = 236, least = 952, mostMore = 60, print = 304, bar = 50;
        float left = (size.X - card) / 2, middle = size.X / 2, more = Math.Clamp(size.Y - least, 0, mostMore), step = weeks < MostWeeks ? 74 : 62;
        float top = 24 + Math.Max(0, (size.Y - least - more) / 2), high = cup + more, shelf = top + 56 + Foot * high, cupLeft = middle - (high + print) / 2;
        return new CalendarPlaces(
            new Rect(left + 70, top, card - 140, 60), new Rect(cupLeft, top + 56, high, high), new Rect(left, shelf, card, bar),
            new Rect(left, top + 228 + high, card, 68 + step * weeks), day, 32, new Vector2(22, 58), new Vector2((card - 44 - day) / 6, step),
            new Rect(cupLeft + high, shelf - print / Shape, print, print / Shape), new Rect(middle - 160, shelf + bar + 20, 320, 80),
            new Vector2(left, top + 6), new Vector2(left + card - arrow, top + 6));
    }

    /// <summary>The same shelf, and the play button last, in reach of the thumb. A month of six weeks has its rows closer together.</summary>
    private static CalendarPlaces Phone(Vector2 size, int weeks)
    {
        const float edge = 16, arrow = 40, least = 607, mostMore = 24, rows = 44 * UsualWeeks, bar = 36;
        float more = Math.Clamp((size.Y - least) / 2, 0, mostMore), gap = Math.Max(0, size.Y - least - more) / 4, cup = 140 + more;
        float top = 50 + gap, shelf = top + Foot * cup, below = shelf + bar + 12, middle = size.X / 2;
        // The picture stays below the month's name, however wide the window is.
        float print = Math.Min(size.X - 2 * edge - cup - 8, (shelf - top) * Shape), card = cup + 8 + print, left = middle - card / 2;
        float step = rows / Math.Max(UsualWeeks, weeks), day = Math.Min(38, step - 1);
        return new CalendarPlaces(
            new Rect(60, 12, size.X - 120, 36), new Rect(left, top, cup, cup), new Rect(left, shelf, card, bar),
            new Rect(left, below, card, 42 + step * weeks), day, 24, new Vector2(12, 36), new Vector2((card - 24 - day) / 6, step),
            new Rect(left + cup, shelf - print / Shape, print, print / Shape), new Rect(middle - 134, below + 42 + rows + 20 + gap, 268, 64),
            new Vector2(12, 10), new Vector2(size.X - 12 - arrow, 10));
    }
}

/// <summary>A rectangle as in a drawing: from the upper left corner, with y downwards.</summary>
internal readonly record struct Rect(float Left, float Top, float Width, float Height)
{
    public Vector2 Middle => new(Left + Width / 2, Top + Height / 2);

    public void Place(Node node) => node.At(Left, Top, Width, Height);
}
