namespace Twinsight.Gallery;

/// <summary>The rows of a page in the developer panel (F12): labels with buttons, switches, fields and lists.</summary>
/// <remarks>
/// <code>
/// rows.Number("Coins", 100, "Set", count => …);
/// rows.AddButtonRow("The level", "Win", () => …);
/// </code>
/// A button's callback returns a message, which the panel shows. If the callback throws, the panel shows the exception's message.
/// </remarks>
/// <param name="area">The scroll area that contains the rows.</param>
/// <param name="say">Called after each action with its message, and whether it failed.</param>
public sealed class DeveloperRows(ScrollArea area, Action<string, bool> say) : Component
{
    private const float FieldWidth = 84, ListWidth = 200, LookSeconds = 0.5f;

    private static readonly ButtonSize Small = new(40, 15, 15);

    private readonly List<(Text Line, Func<string> Tell)> _statusLines = [];

    /// <summary>Adds a heading for the rows that follow.</summary>
    public void Title(string text)
    {
        if (Node.Children.Count > 0) new Node("Gap", Node).Add(new LayoutItem { MinHeight = 2 });
        Labels.H3(Node, Words.Plain(text));
    }

    /// <summary>Adds a line of status text, which is updated regularly.</summary>
    public void AddStatus(Func<string> tell) => _statusLines.Add((Labels.Small(Node, Words.Plain(tell())), tell));

    public void AddButtonRow(string label, string button, Func<string> act) => AddButton(AddRow(label), button, act);

    public void Switch(string label, bool isOn, Action<bool> set) => Toggle.Put(AddRow(label), isOn).Subscribe(isOnNow => RunAndReport(() =>
    {
        set(isOnNow);
        return $"{label}: {(isOnNow ? "on" : "off")}.";
    }));

    /// <summary>Adds a field for a whole number with a button; Enter in the field presses the button.</summary>
    public void Number(string label, int value, string button, Func<int, string> act)
    {
        var row = AddRow(label);
        var field = AddNumber(row, value);
        Func<string> press = () => act(field.Number ?? throw new FormatException($"{label}: enter a number."));
        field.Entered += () => RunAndReport(press);
        AddButton(row, button, press);
    }

    /// <summary>Adds a text field whose content other rows read.</summary>
    public TextField Text(string label, string content)
    {
        var field = Fields.Text(AddRow(label), Words.Plain(""), content);
        SetWidth(field.Node, ListWidth);
        return field;
    }

    /// <param name="act">Called with the index of the entry when another one is chosen.</param>
    public DropDown Choice(string label, IReadOnlyList<string> entries, int chosen = 0, Func<int, string>? act = null)
    {
        var list = DropDown.Put(AddRow(label), [.. entries.Select(Words.Plain)], index =>
        {
            if (act != null) RunAndReport(() => act(index));
        }, chosen);
        SetWidth(list.Node, ListWidth);
        return list;
    }

    /// <summary>Adds a row with only its label, for the caller to fill.</summary>
    public Node AddRow(string label)
    {
        var row = new Node(label, Node);
        row.Add(new Row { Spacing = 8, Align = new Vector2(0, 0.5f) });
        Labels.Put(row, TypeStyle.Small.WithSize(15).In(Tone.Ink), Words.Plain(label)).Node.Add(new LayoutItem { FlexibleWidth = 1 });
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
        button.Node.GetOrAdd<LayoutItem>().KeepsPreferredSize = true;
        button.Subscribe(() => RunAndReport(act));
    }

    protected override void OnCreate()
    {
        Node.Add(new Column { Spacing = 12, ExpandWidth = true, Padding = new Padding(16, 4, 16, 12) });
        Node.Add(new Fitter { Height = Fit.Preferred });
        Run(UpdateRegularly());
    }

    protected override void OnResize() => area.EnableIfNeeded();

    private static void SetWidth(Node node, float width) =>
        (node.GetOrAdd<LayoutItem>().PreferredWidth, node.GetOrAdd<LayoutItem>().KeepsPreferredSize) = (width, true);

    private void RunAndReport(Func<string> act)
    {
        try
        {
            say(act(), false);
        }
        catch (Exception e)
        {
            // These two exception types only say that an action isn't possible now.
            if (e is not (InvalidOperationException or FormatException)) Log.Error("An action of the developer panel failed.", e);
            say(e.Message, true);
        }
        UpdateStatus();
    }

    private IEnumerator<Wait> UpdateRegularly()
    {
        while (true)
        {
            yield return Wait.RealSeconds(LookSeconds);
            UpdateStatus();
        }
    }

    private void UpdateStatus()
    {
        foreach (var (line, tell) in _statusLines) line.SetText(Words.Plain(tell()));
    }
}
