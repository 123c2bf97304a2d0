/*
 * Builds the nodes of a segmented control in code and hands them to SegmentedControlsV2. The Put
 * with titles calls the one without, then adds the segments and a click handler that moves the
 * selection. CreateParts makes the frame and its layers, while BuildItem and BuildLine are passed
 * on as templates for single segments and lines. A badge is built only when its segment first
 * needs one.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>Creates segmented controls: <c>Segments.Put(page, ["period_day", "period_week"], Show).At(40, 24, 440);</c></summary>
public static class Segments
{
    /// <summary>
    /// The inset applies to all four sides, which leaves a height of 36 for the segments.
    /// </summary>
    private const float Height = 44, Inset = 4;

    /// <param name="chosen">Called with the index when the player has selected a different segment. The control moves its marker itself.</param>
    public static SegmentedControlsV2 Put(Node parent, Words[] titles, Action<int>? chosen = null, int selection = 0)
    {
        var control = Put(parent);
        control.Subscribe(chosen);
        control.Init(new SegmentedControlsSetupV2(titles, Choose, selection, subscribed: true));
        return control;

        void Choose(int index)
        {
            // A click on the selected segment ends here, so the action hears only of changes. It
            // is invoked after the control has been told to move.
            if (index == control.Selected) return;
            control.SelectControl(index, animated: true);
            control.Chosen?.Invoke(index);
        }
    }

    /// <summary>Creates a control without segments. Its owner has to handle clicks and select the segments.</summary>
    public static SegmentedControlsV2 Put(Node parent, SegmentedControlsColorSetup? colors = null)
    {
        // The marker is white, so the selected title needs a dark colour.
        colors ??= new SegmentedControlsColorSetup { UseDefaultKeys = false, TextSelectedKey = nameof(CommonThemeColor.Label) };
        // The same colour setup goes to the parts and to the control, so the frame and the titles
        // match.
        var (node, lines, marker, items) = CreateParts(parent, colors);
        return node.Add(new SegmentedControlsV2(
            new SegmentedControlsV2Items(new Template("Segment", BuildItem), items),
            new SegmentedControlsV2Separators(new Template("Separator", BuildLine), lines),
            new SegmentedControlsV2Selection(marker))
        {
            ColorSetup = colors,
        });
    }

    internal static (Node Control, Node Lines, Node Marker, Node Items) CreateParts(Node parent, SegmentedControlsColorSetup? colors = null)
    {
        var node = Cards.Put(parent, colors?.Background ?? Tone.Well).Node;
        (node.Name, node.Size) = ("Segments", new Vector2(Measures.Of(440, phone: 343), Height));
        // Reports the fixed height to a parent that arranges its children.
        node.Add(new LayoutItem { MinHeight = Height, PreferredHeight = Height });
        var inside = new Node("Inside", node).Stretch(Inset, Inset, Inset, Inset);
        // Lines, marker and items are siblings created in this order; the titles have to lie above
        // the marker to be readable.
        var lines = new Node("Separators", inside).Stretch();
        var marker = Cards.Put(inside, colors?.Marker ?? Tone.Surface).Themed(p => p.Shadows = [new(0, 1, 4, Tones.Shade)]).Node.Stretch();
        return (node, lines, marker, new Node("Items", inside).Stretch());
    }

    private static void BuildItem(Node node)
    {
        var (selected, plain, button) = BuildTitles(node);
        // The badge is added to the segment's own node, whose row puts it beside the titles.
        node.Add(new SegmentedControlsV2Item(selected, plain, button, () => BuildBadge(node)));
    }

    internal static (Text Selected, Text Plain, Button Button) BuildTitles(Node node)
    {
        node.Stretch().Add(new InputCatcher());
        var button = node.Add(new Button { Colors = ControlColors.Unchanged, Corner = Plate.Pill });
        node.Add(new Row { Spacing = 8, Align = new Vector2(0.5f), Padding = new Padding(10, 0) });
        var style = TypeStyle.H3.WithSize(16).In(null);
        var titles = new Node("Titles", node);
        titles.Add(new Row());
        // This title alone determines the width of the titles node. Both start empty and without a
        // final colour; the segment's Init sets the texts and colours.
        var plain = Labels.Lines(titles, style, Words.Plain(""));
        var selected = Labels.Lines(titles, style, Words.Plain(""));
        // Taken out of the row and stretched over the plain title, so that the two coincide while
        // one fades into the other. In the row they would stand side by side.
        selected.Node.Stretch().Add(new LayoutItem { Ignored = true });
        return (selected, plain, button);
    }

    private static SegmentedControlsV2Badge BuildBadge(Node item)
    {
        var (plate, text) = BuildPill(item);
        return plate.Node.Add(new SegmentedControlsV2Badge(text, plate));
    }

    internal static (Plate Plate, Text Text) BuildPill(Node item)
    {
        var plate = new Node("Badge", item).Add(new Plate { Radius = Plate.Pill });
        // The minimum of 20 by 20 keeps the badge of a single digit round; longer texts widen it
        // by their length plus 6 on each side.
        plate.Node.Add(new LayoutItem { MinWidth = 20, MinHeight = 20, KeepsPreferredSize = true });
        plate.Node.Add(new Row { Padding = new Padding(6, 0), Align = new Vector2(0.5f) });
        return (plate, Labels.Line(plate.Node, TypeStyle.H3.WithSize(13).In(null), Words.Plain("")));
    }

    internal static void BuildLine(Node node)
    {
        // The anchors of a line have no width of their own, so the 2 is its whole thickness. The
        // -16 shortens it to 20 of the 36 inside the frame.
        node.ExtraSize = new Vector2(2, -16);
        node.Add(new Plate { Radius = 1, CatchesInput = false });
    }
}
