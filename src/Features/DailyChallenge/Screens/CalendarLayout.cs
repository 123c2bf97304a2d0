namespace Twinsight.DailyChallenge;

/// <summary>The layout of a calendar page for the different screen formats.</summary>
/// <param name="Card">The card behind the days.</param>
/// <param name="Day">The width and height of a day.</param>
/// <param name="WeekdaysHeight">The distance from the weekday names down to the first day.</param>
/// <param name="FirstDay">The position of the first day, from the card's upper left corner.</param>
/// <param name="DayDistance">The horizontal and vertical distance between neighbouring days.</param>
/// <param name="Play">The play button. Like the arrows, it stays in place when the pages move.</param>
internal sealed record CalendarLayout(
    Rect Title, Rect Cup, Rect Bar, Rect Card, float Day, float WeekdaysHeight, Vector2 FirstDay, Vector2 DayDistance, Rect Play, Vector2 PreviousArrow,
    Vector2 NextArrow)
{
    private const int UsualWeeks = 5;

    // All landscape screens are at least this wide. The area above the tabs may be wider than high on a portrait screen too, but has no room for two columns.
    private const float MinLandscapeWidth = 1024;

    /// <param name="size">The size of the page.</param>
    /// <param name="weeks">The number of rows in the month, from 4 to 6.</param>
    public static CalendarLayout Of(Vector2 size, int weeks = UsualWeeks) =>
        Measures.IsPhone ? Phone(size, weeks) : size.X >= MinLandscapeWidth ? Landscape(size, weeks) : Portrait(size, weeks);

    /// <summary>The landscape layout: the month and its cup on the left, the days on the right.</summary>
    private static CalendarLayout Landscape(Vector2 size, int weeks)
    {
        const float all = 984, main = 460, card = 512, day = 60, arrow = 48;
        float left = (size.X - all) / 2, top = Math.Max(0, (size.Y - 696) / 2), cardLeft = left + all - card;
        return new CalendarLayout(
            new Rect(left + 84, top + 40, main - 168, 60), new Rect(left + 80, top + 120, 300, 300), new Rect(left + 80, top + 432, 300, 30),
            new Rect(cardLeft, top + 86, card, 94 + 78 * weeks), day, 40, new Vector2(22, 70), new Vector2(68, 78),
            new Rect(left + 70, top + 512, 320, 80), new Vector2(left + 24, top + 46), new Vector2(left + main - 24 - arrow, top + 46));
    }

    /// <summary>The portrait layout: month, cup and play button above the days. Cup and days grow with the window.</summary>
    private static CalendarLayout Portrait(Vector2 size, int weeks)
    {
        const float arrow = 48, fix = 248, cup = 236, card = 600, days = 438, edge = 24;
        float scale = Math.Max(1, Math.Min((size.Y - fix - 2 * edge) / (cup + days), (size.X - 2 * edge) / card));
        float high = cup * scale, wide = card * scale, day = 56 * scale, inset = 22 * scale, heads = 32 * scale, firstDay = 58 * scale;
        float left = (size.X - wide) / 2, middle = size.X / 2, top = Math.Max(edge, (size.Y - fix - (cup + days) * scale) / 2), below = top + 60 + high;
        // With a sixth week, the rows move closer together.
        float step = 370 * scale / Math.Max(UsualWeeks, weeks);
        return new CalendarLayout(
            new Rect(left + 70, top, wide - 140, 60), new Rect(middle - high / 2, top + 60, high, high), new Rect(middle - 150, below + 8, 300, 30),
            new Rect(left, below + 168, wide, firstDay + 10 * scale + step * weeks), day, heads, new Vector2(inset, firstDay),
            new Vector2((wide - 2 * inset - day) / 6, step), new Rect(middle - 160, below + 62, 320, 80), new Vector2(left, top + 6),
            new Vector2(left + wide - arrow, top + 6));
    }

    /// <summary>The phone layout: the play button is at the bottom, within reach of the thumb.</summary>
    private static CalendarLayout Phone(Vector2 size, int weeks)
    {
        const float edge = 16, arrow = 40, least = 607, mostMore = 70, mostCard = 420, rows = 44 * UsualWeeks;
        float more = Math.Clamp((size.Y - least) / 2, 0, mostMore), gap = Math.Max(0, size.Y - least - more) / 4, cup = 140 + more, top = 54 + gap;
        float card = Math.Min(size.X - 2 * edge, mostCard), middle = size.X / 2, below = top + cup;
        float step = rows / Math.Max(UsualWeeks, weeks), day = Math.Min(38, step - 1);
        return new CalendarLayout(
            new Rect(60, 12, size.X - 120, 36), new Rect(middle - cup / 2, top, cup, cup), new Rect(middle - 100, below + 2, 200, 24),
            new Rect(middle - card / 2, below + 38, card, 42 + step * weeks), day, 24, new Vector2(12, 36), new Vector2((card - 24 - day) / 6, step),
            new Rect(middle - 134, below + 38 + 42 + rows + 22 + gap, 268, 64), new Vector2(12, 10), new Vector2(size.X - 12 - arrow, 10));
    }
}

/// <summary>A rectangle measured from the upper left corner, with y pointing down.</summary>
internal readonly record struct Rect(float Left, float Top, float Width, float Height)
{
    public Vector2 Middle => new(Left + Width / 2, Top + Height / 2);

    public void Place(Node node) => node.At(Left, Top, Width, Height);
}
