namespace Twinsight.Game;

/// <summary>The common part of all status bars: the buttons, the names of level and stage, the coins, and a card for the bar's own content.</summary>
public sealed class StatusBarFrame : Component
{
    private const float EdgeOfCard = 24;

    private readonly Text _stage, _level;

    private StatusBarFrame(SimpleButton back, SimpleButton pause, Counter coins, Text stage, Text level)
    {
        (Back, Pause, Coins, _stage, _level) = (back, pause, coins, stage, level);
        Messages = Badge.Put(pause.Node);
    }

    /// <summary>The distance from the window's upper edge to the lower edge of the card, unless the card is lowered.</summary>
    public static float Height => LevelPictureLayout.StatusBarBottom;

    public SimpleButton Back { get; }

    public SimpleButton Pause { get; }

    public Counter Coins { get; }

    /// <summary>The number of unread messages from the support.</summary>
    public Badge Messages { get; }

    /// <summary>The address of the level, which is shown only to developers.</summary>
    public Text Address => field ??= Labels.Line(Node, TypeStyle.Caption, Words.Plain("")).At(Measures.Of(24, phone: 12), Measures.Of(76, phone: 52));

    public static StatusBarFrame Put(Node window)
    {
        var bar = new Node("Top", window).Stretch().Inset(Edge.Top, 0, Height);
        float edge = Measures.Of(24, phone: 12), top = Measures.Of(20, phone: 10);
        var back = Buttons.Round(bar, "back").At(edge, top);
        var right = new Node("Right", bar) { AnchorMin = Vector2.One, AnchorMax = Vector2.One, Pivot = Vector2.One, Offset = new Vector2(-edge, -top) }
            .AsRow(gap: Measures.Of(16, phone: 8));
        var coins = Counter.Put(right, "coin", 0);
        coins.Node.Active = false;
        var pause = Buttons.Round(right, "pause");
        pause.Node.Add(new PauseButtonIconChanger());
        var stage = Labels.Line(bar, TypeStyle.Small, Words.Plain("")).AtMiddle(Measures.Of(18, phone: 6), 1, 20);
        var level = TitleLine.Put(bar, Words.Plain(""), Measures.Of(53, phone: 36), back.Node, right, stage);
        bar.Add(new Group());
        return bar.Add(new StatusBarFrame(back, pause, coins, stage, level));
    }

    /// <summary>Moves the card down, away from the text above it.</summary>
    public void LowerCard(float by) => Node.Inset(Edge.Top, 0, Height + by);

    /// <summary>Shows the names of stage and level.</summary>
    public void ShowNames(string stage, string level)
    {
        _stage.SetText(Words.Plain(stage));
        _level.SetText(Words.Plain(level));
    }

    /// <summary>Adds a card for the content of a status bar. On phones it is a plain row over the whole width.</summary>
    public Node PutCard()
    {
        float height = Measures.Of(64, phone: 34);
        var card = Measures.IsPhone ? new Node("Card", Node) : Cards.Card(Node, Plate.Pill).Node;
        (card.Anchor, card.Height, card.Offset) = (new Vector2(0.5f, 0), height, new Vector2(0, height / 2));
        card.Add(new Row { Padding = new Padding(Measures.Of(25, phone: 0), 0), Spacing = Measures.Of(22, phone: 6), Align = new Vector2(0, 0.5f) });
        card.Add(new Fitter { Width = Fit.Preferred });
        card.Add(new CardFitter(EdgeOfCard));
        return card;
    }

    /// <summary>Adds a divider between two elements of a card.</summary>
    public static void PutDivider(Node card)
    {
        if (Measures.IsPhone) new Node("Space", card).Add(new LayoutItem { FlexibleWidth = 1 });
        else Cards.Divider(card);
    }

    /// <summary>Scales down a card that is wider than the screen. On phones the card also fills the whole width.</summary>
    private sealed class CardFitter(float edge) : Component
    {
        protected override void OnResize() => Fit();

        protected override void OnLateUpdate() => Fit();

        private void Fit()
        {
            float room = (Node.Parent?.Width ?? 0) - 2 * edge;
            if (room <= 0) return;
            if (Measures.IsPhone) Node.GetOrAdd<LayoutItem>().MinWidth = room;
            Node.Scale = new Vector2(Math.Min(1, room / Node.Width));
        }
    }
}

/// <summary>Turns the pause button into a settings button, for levels without a clock.</summary>
public sealed class PauseButtonIconChanger : Component
{
    public void SetGearIcon()
    {
        Node.Name = "gear";
        Node.GetBelow<Image>(inactive: true)?.ShowIcon("gear");
    }
}
