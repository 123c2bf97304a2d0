/*
 * Builds a grid with a tile for each symbol and fills in the payouts separately. Build creates the
 * tiles with empty texts and hands these to the constructor in enum order, and Refresh writes the
 * localized payouts into them. The data is only needed for the reports, so the window also opens
 * without it.
 */
using System.Text.RegularExpressions;
using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>Lists the payouts of all symbols of the slot machine.</summary>
public sealed partial class SlotsPaysVc(Text[] pays, SimpleButton okButton) : AbstractWindowViewController, IOpen<SlotsPopUpData?>
{
    private SlotsPopUpData? _data;

    public override string ScreenId => "slots_pays";

    public static SlotsPaysVc Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("reel-gems", Tone.RoseSoft) { IconSize = 70 }, "um_slots_pays", width: 327).InSlotsColors();
        if (popup.Title?.Node.Parent is { } texts) Labels.Small(texts, "um_slots_pays_text").In(SlotsThemeKeyColor.slots_popup_desc).Centred();
        var items = Enum.GetValues<SlotMachineItems>();
        var pays = new Text[items.Length];
        var tiles = new Node("Tiles", popup.Content);
        tiles.Add(new Column { Spacing = 10, ExpandWidth = true });
        // Each pass makes a row of two tiles. The inner loop reads both items without checking the
        // end, so the number of symbols must be even.
        for (int i = 0; i < items.Length; i += 2)
        {
            var row = new Node("Row", tiles);
            row.Add(new Row { Spacing = 10, ExpandWidth = true, ExpandHeight = true });
            for (int j = i; j < i + 2; j++) pays[j] = PutItem(row, items[j]);
        }
        return new SlotsPaysVc(pays, Buttons.Primary(popup.Buttons, "um_slots_ok").InSlotsColors());
    }

    public void Open(SlotsPopUpData? value)
    {
        _data = value;
        // Without data there is no placement to report, so opening is then not reported.
        if (value != null) SlotsController.Instance.UiController.ReportScreen(AnalyticsWindowType.sl_combinations, value.CurrentEvent, value.Placement);
    }

    protected override void Refresh()
    {
        // Index 0 stands for enum value 1, index 1 for value 2, and so on. The enum must therefore
        // start at 1 and have no gaps, or texts would land under the wrong pictures. A symbol
        // without a payout text gets an empty one.
        for (int i = 0; i < pays.Length; i++) pays[i].SetText(Words.Plain(Colour(SlotsLocalizationController.GetPaysText((SlotMachineItems)(i + 1)) ?? "")));
    }

    protected override void OnSubscribe()
    {
        okButton.Subscribe(Close);
        _manager.OnEscape = okButton.Button.Press;
    }

    private static Text PutItem(Node row, SlotMachineItems item)
    {
        var tile = Cards.Inset(row).In(SlotsThemeKeyColor.slots_pays_outline).Node;
        tile.Add(new LayoutItem { FlexibleWidth = 1, PreferredWidth = 100 });
        tile.Add(new Column { Spacing = 2, Padding = new Padding(4, Measures.Of(6, phone: 4), 4, Measures.Of(8, phone: 5)), Align = new Vector2(0.5f) });
        Pictures.Icon(tile, SlotsPictures.NameOf(item), Measures.Of(54, phone: 46));
        var text = Labels.Put(tile, TypeStyle.H3.WithSize(15).In(SlotsThemeKeyColor.slots_pays_desc), Words.Plain(""));
        (text.Align, text.LineHeight) = (new TextAlign(HorizontalAlign.Centre), 1.2f);
        return text;
    }

    /// <summary>Colours the match counts, such as "×3", to distinguish them from the points. Their order depends on the language.</summary>
    private static string Colour(string lines) => CountSign().Replace(lines, $"<color=#{Tones.CoralText.ToString()[3..]}>$0</color>");

    /// <summary>
    /// Matches the multiplication sign together with all digits after it, so "×12" is coloured as a
    /// whole. A plain letter x doesn't match, and neither do points without the sign.
    /// </summary>
    [GeneratedRegex(@"×\d+")]
    private static partial Regex CountSign();

    private void Close()
    {
        SlotsController.Instance.UiController.ReportAction(AnalyticsWindowType.sl_combinations, _data?.CurrentEvent, AnalyticsAction.ok, isLocalScore: false);
        _manager.Back();
    }
}
