namespace Twinsight.Awards;

/// <summary>Creates the wooden boards and pegs of the cabinet.</summary>
internal static class WoodenParts
{
    public const float Height = 14;

    private static readonly SKColor Light = new(0xF0, 0xC9, 0xA0), Dark = new(0xDD, 0xA8, 0x77);

    /// <summary>Adds a board over the full width, with a strip of paler wall above or below it.</summary>
    /// <param name="top">The board's distance from the top.</param>
    public static Node Put(Node row, float top, float wallTop, float wallHeight)
    {
        bool isAbove = wallTop < top;
        var wall = new Node("Wall", row).Stretch().Inset(Edge.Top, wallTop, wallHeight).Add(new Plate { CatchesInput = false });
        wall.Themed(p =>
        {
            var (far, near) = (Tones.Of(AwardsThemeColorsKey.awards_dc_background_row_top), Tones.Of(AwardsThemeColorsKey.awards_dc_background_row_down));
            p.Fill = isAbove ? new Gradient(far, near) : new Gradient(near, far);
        });
        var board = new Node("Board", row).Stretch().Inset(Edge.Top, top, Height);
        board.Add(new Plate { Radius = 6, Fill = new Gradient(Light, Dark), CatchesInput = false }).Themed(static p =>
        {
            p.Lip = new Line(4, Tones.Of(AwardsThemeColorsKey.awards_standard_separator_line));
            p.Shadows = [new(0, 8, 12, Tones.ShadowLow)];
        });
        return board;
    }

    /// <summary>Adds a peg to a board.</summary>
    /// <param name="top">The board's distance from the top.</param>
    public static void PutPeg(Node cell, float top)
    {
        var peg = new Node("Peg", cell) { Anchor = new Vector2(0.5f, 1), Size = new Vector2(14), Offset = new Vector2(0, -top - Height / 2) };
        peg.Add(new Plate
        {
            Radius = Plate.Pill,
            Fill = new Gradient(Tones.HoneyLight, Tones.Honey),
            Shadows = [new(0, 2, 3, new SKColor(0x6E, 0x3E, 0x14, 0x60))],
            CatchesInput = false
        });
    }
}
