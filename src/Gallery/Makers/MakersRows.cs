namespace Twinsight.Gallery;

/// <summary>What a page of the makers' panel is made of: rows with a label, what belongs to it, and a button.</summary>
/// <remarks>
/// <code>
/// rows.Number("Coins", 100, "Set", count => …);
/// rows.Do("The level", "Win", () => …);
/// </code>
/// What a button does returns what has happened, which the panel says. What it throws is said too.
/// </remarks>
/// <param name="area">Shows the rows.</param>
/// <param name="say">Hears what has happened, and whether it went wrong.</param>
public sealed class MakersRows(ScrollArea area, Action<string, bool> say) : Component
{
    private const float FieldWidth = 84, ListWidth = 200, LookSeconds = 0.5f;

    private static readonly ButtonSize Small = new(40, 15, 15);

    private readonly List<(Text Line, Func<string> Tell)> _told = [];

    /// <summary>Begins a group of rows.</summary>
    public void Title(string text)
    {
        if (Node.Children.Count > 0) new Node("Gap", Node).Add(new LayoutItem { MinHeight = 2 });
        Labels.H3(Node, Words.Plain(text));
    }

    /// <summary>Says how things stand, and follows when that changes.</summary>
    public void Tell(Func<string> tell) => _told.Add((Labels.Small(Node, Words.Plain(tell())), tell));

    public void Do(string label, string button, Func<string> act) => AddButton(AddRow(label), button, act);

    public void Switch(string label, bool isOn, Action<bool> set) => Toggle.Put(AddRow(label), isOn).Subscribe(isOnNow => Act(() =>
    {
        set(isOnNow);
        return $"{label}: {(isOnNow ? "on" : "off")}.";
    }));

    /// <summary>A whole number; Enter in the field does the same as the button.</summary>
    public void Number(string label, int value, string button, Func<int, string> act)
    {
        var row = AddRow(label);
        var field = AddNumber(row, value);
        Func<string> press = () => act(field.Number ?? throw new FormatException($"{label}: there is no number."));
        field.Entered += () => Act(press);
        AddButton(row, button, press);
    }

    /// <summary>A text that another row uses.</summary>
    public TextField Text(string label, string content)
    {
        var field = Fields.Text(AddRow(label), Words.Plain(""), content);
        SetWidth(field.Node, ListWidth);
        return field;
    }

    /// <param name="act">Called with the place of another entry that was chosen.</param>
    public DropDown Choice(string label, IReadOnlyList<string> entries, int chosen = 0, Func<int, string>? act = null)
    {
        var list = DropDown.Put(AddRow(label), [.. entries.Select(Words.Plain)], index =>
        {
            if (act != null) Act(() => act(index));
        }, chosen);
        SetWidth(list.Node, ListWidth);
        return list;
    }

    /// <summary>A row of its own kind, with nothing but its label.</summary>
    public Node AddRow(string label)
    {
        var row = new Node(label, Node);
        row.Add(new Row { Spacing = 8, Align = new Vector2(0, 0.5f) });
        Labels.Put(row, TypeStyle.Small.At(15).In(Tone.Ink), Words.Plain(label)).Node.Add(new LayoutItem { FlexibleWidth = 1 });
        return row;
    }

    public static TextField AddNumber(Node row, int value, float width = FieldWidth)
    {
        var field = Fields.Number(row, Words.Plain(""), value);
        SetWidth(field.Node, width);
        return field;
    }

    public void AddButton(Node row, string name, Func<string> act)
    {
        var button = Buttons.Secondary(row, Words.Plain(name), size: Small);
        button.Node.Name = name;
        button.Node.Need<LayoutItem>().IsFirm = true;
        button.Subscribe(() => Act(act));
    }

    protected override void OnCreate()
    {
        Node.Add(new Column { Spacing = 12, ExpandWidth = true, Padding = new Padding(16, 4, 16, 12) });
        Node.Add(new Fitter { Height = Fit.Preferred });
        Run(Look());
    }

    protected override void OnResize() => area.EnableIfNeeded();

    private static void SetWidth(Node node, float width) => (node.Need<LayoutItem>().PreferredWidth, node.Need<LayoutItem>().IsFirm) = (width, true);

    private void Act(Func<string> act)
    {
        try
        {
            say(act(), false);
        }
        catch (Exception e)
        {
            // Those say that something is not possible now.
            if (e is not (InvalidOperationException or FormatException)) Log.Error("Something failed that the makers' panel asked for.", e);
            say(e.Message, true);
        }
        Follow();
    }

    private IEnumerator<Wait> Look()
    {
        while (true)
        {
            yield return Wait.RealSeconds(LookSeconds);
            Follow();
        }
    }

    private void Follow()
    {
        foreach (var (line, tell) in _told) line.Say(Words.Plain(tell()));
    }
}
