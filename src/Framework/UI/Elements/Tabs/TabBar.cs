namespace Twinsight.Framework.UI.Elements;

/// <summary>Builds the tab bar along the lower edge of a screen.</summary>
public static class TabBar
{
    public static float Height => Measures.Of(72, phone: 60);

    /// <param name="tabs">The tabs that the bar may be asked to show, with their icons and words.</param>
    public static TabBarController Put(Node parent, params (TabBarButtonType Type, string Icon, Words Words)[] tabs)
    {
        var node = Cards.Put(parent, Tone.Surface, 0).Themed(p => p.Shadows = Elevation.Low).Node;
        node.Name = "Tabs";
        node.Stretch().Inset(Edge.Bottom, 0, Height);
        var row = new Node("Buttons", node).Inset(Edge.Bottom, 0, Height);
        row.Add(new Row { ExpandHeight = true, Spacing = Measures.Of(0, phone: 40) });
        row.Add(new Fitter { Width = Fit.Preferred });
        var blueprints = new Dictionary<TabBarButtonType, Template>();
        foreach (var (type, icon, words) in tabs) blueprints[type] = new Template(type.ToString(), tab => Build(tab, type, icon, words));
        return node.Add(new TabBarController(row, blueprints));
    }

    private static void Build(Node tab, TabBarButtonType type, string icon, Words words)
    {
        tab.Add(new InputCatcher());
        tab.Add(new LayoutItem { MinWidth = 150, PreferredWidth = 150 });
        // The bar lies at the screen's edge, so the focus ring stays inside the tab.
        var ringed = new Node("Ringed", tab).Stretch(9, 9, 9, 9).Add(new InputCatcher());
        var button = tab.Add(new Button { Target = ringed, Colors = ControlColors.Unchanged, Corner = 12 });
        float size = Measures.Of(28, phone: 24);
        var picture = Pictures.Icon(tab, icon, size);
        (picture.Node.Anchor, picture.Node.Offset) = (new Vector2(0.5f, 1), new Vector2(0, -size / 2 - Measures.Of(12, phone: 8)));
        var label = Labels.Line(tab, TypeStyle.Small.In(null), words);
        (label.Node.Anchor, label.Node.Offset) = (new Vector2(0.5f, 0), new Vector2(0, Measures.Of(21, phone: 16)));
        var bar = new Node("Bar", tab) { Anchor = new Vector2(0.5f, 1), Size = new Vector2(56, 4), Offset = new Vector2(0, -2) };
        var line = bar.Add(new Plate { Radius = 2 });
        tab.Add(new TabBarButton(type, button, bar, picture, label, line));
    }
}
