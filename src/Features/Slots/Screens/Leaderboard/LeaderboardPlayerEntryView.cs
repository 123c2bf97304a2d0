namespace Twinsight.Slots;

/// <summary>A row of the leaderboard: place, name and score. If the place wins a medal, it is written on that medal.</summary>
public sealed class LeaderboardPlayerEntryView : ListCell
{
    public const float Height = 52;

    // The first places are written in bold.
    private const int HighlightedEntriesCount = 3;

    // Bold and regular rows have the same font size.
    private static readonly TypeStyle Style = TypeStyle.H3.WithSize(18);

    // The default colours of the player's own row.
    private static readonly SKColor Gold = new(0xFF, 0xE3, 0xA0), LightGold = new(0xFF, 0xF3, 0xD3);

    private readonly Plate _selector;
    private readonly Node _divider;
    private readonly Image _medal;
    private readonly Text _placeOnMedal, _place, _username, _score;
    private (LeaderboardUserData? Row, TrophyType Medal, bool HasDivider) _shown;

    private LeaderboardPlayerEntryView(Plate selector, Node divider, Image medal, Text placeOnMedal, Text place, Text username, Text score) =>
        (_selector, _divider, _medal, _placeOnMedal, _place, _username, _score) = (selector, divider, medal, placeOnMedal, place, username, score);

    /// <param name="edge">The distance from the node's edge to the content. The player's own row is wider than the content.</param>
    internal static void Build(Node node, float edge)
    {
        float beyond = Measures.Of(14, phone: 6), inside = edge + Measures.Of(18, phone: 10);
        var divider = new Node("Divider", node).Stretch(edge, 0, edge).Inset(Edge.Top, -0.75f, 1.5f);
        divider.Add(new PlainColor { CatchesInput = false }).In(SlotsThemeKeyColor.slots_player_divider);
        var selector = new Node("Own", node).Stretch(edge - beyond, 0, edge - beyond).Add(new Plate
        {
            Radius = Plate.Pill,
            CatchesInput = false,
        }).Themed(static plate =>
        {
            var face = Tones.Of(SlotsThemeKeyColor.slots_player_selector);
            plate.Fill = new Gradient(face.ShiftLike(Gold, LightGold), face);
            (plate.Edge, plate.Lip, plate.Shadows) = (
                new Line(3, face.ShiftLike(Gold, Tones.Honey)), new Line(4, face.ShiftLike(Gold, Tones.HoneyLip)), Elevation.Low);
        });
        var row = new Node("Row", node).Stretch(inside, 0, inside + 8);
        row.Add(new Row { Spacing = Measures.Of(14, phone: 8), Align = new Vector2(0, 0.5f) });
        var place = new Node("Place", row);
        place.Add(new LayoutItem { MinWidth = 44, PreferredWidth = 44, MinHeight = 44, PreferredHeight = 44, KeepsPreferredSize = true });
        var number = Labels.Line(place, Style, Words.Plain(""));
        var medal = Pictures.Icon(place, SlotsPictures.NameOf(TrophyType.Gold), 44);
        var numberOnMedal = Labels.Line(medal.Node, TypeStyle.H3.WithSize(15).In(null), Words.Plain(""));
        // The disc of the medal is below its ribbon.
        numberOnMedal.Node.Offset = new Vector2(0, -4.2f);
        var username = Labels.Line(row, Style, Words.Plain(""));
        // Names that are too long end in dots, instead of being shrunk.
        (username.Align, username.MinFontSize) = (new TextAlign(HorizontalAlign.Left, VerticalAlign.Capline), username.FontSize);
        username.Node.Add(new LayoutItem { MinWidth = 60, PreferredWidth = 60, FlexibleWidth = 1 });
        Pictures.Icon(row, "gem", 22);
        var score = Labels.Line(row, Style, Words.Plain(""));
        score.Align = new TextAlign(HorizontalAlign.Right, VerticalAlign.Capline);
        score.Node.Add(new LayoutItem { MinWidth = 58, KeepsPreferredSize = true });
        node.Add(new LeaderboardPlayerEntryView(selector, divider, medal, numberOnMedal, number, username, score));
    }

    /// <param name="row">The player, with the place to show.</param>
    /// <param name="medal">The medal that this place wins.</param>
    /// <param name="hasDivider">Whether to show a line above the row.</param>
    public void ConfigureEntryView(LeaderboardUserData row, TrophyType medal, bool hasDivider)
    {
        if (_shown == (row, medal, hasDivider)) return;
        _shown = (row, medal, hasDivider);
        bool isRanked = medal != TrophyType.None;
        _medal.Node.Active = isRanked;
        _place.Node.Active = !isRanked;
        if (isRanked)
        {
            _medal.ShowIcon(SlotsPictures.NameOf(medal));
            _placeOnMedal.Color = SlotsPictures.GetTextColor(medal);
        }
        var place = isRanked ? _placeOnMedal : _place;
        place.SetText(Words.Plain($"{row.ServerPosition + 1}"));
        SetBold(_place, row.IsPlayer);
        _username.SetText(PlayerEntryConfig.FormatName(row));
        _score.SetText(row.Score);
        bool isHighlighted = row.IsPlayer || row.ServerPosition < HighlightedEntriesCount;
        SetBold(_username, isHighlighted);
        SetBold(_score, isHighlighted);
        var ink = row.IsPlayer ? SlotsThemeKeyColor.slots_player_highlighted : SlotsThemeKeyColor.slots_player;
        _place.In(row.IsPlayer ? ink : Tone.Ink2);
        _username.In(ink);
        _score.In(ink);
        _selector.Node.Active = row.IsPlayer;
        _divider.Active = hasDivider;
    }

    private static void SetBold(Text text, bool isBold)
    {
        text.Weight = (isBold ? TypeStyle.H3 : TypeStyle.Body).Weight;
        // Each language has its own fonts.
        text.Node.Get<LocalizedRichComponent>()?.ProjectFontStyle = (isBold ? TypeStyle.H3 : TypeStyle.Body).Font;
    }
}
