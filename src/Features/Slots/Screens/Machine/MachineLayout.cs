namespace Twinsight.Slots;

/// <summary>Arranges the slot machine's tab: the cards are beside the machine, or above it on portrait screens.</summary>
/// <param name="isCompact">Whether to use the small layout for phones and panels.</param>
internal sealed class MachineLayout(bool isCompact, Rays rays, SlotsMachine machine) : Component
{
    private const float CardsTop = 8, FlatHeight = 84, TallHeight = 196;

    private Node? _cards;
    private SlotsMachineLeaderView? _leader;
    private bool _isWide;

    /// <summary>Raised when new cards were created. They show only the number of gems from the previous cards.</summary>
    public event Action? CardsChanged;

    public SlotsMachine Machine => machine;

    // Set in OnCreate.
    public Counter Chips { get; private set; } = null!;

    public SimpleButton Spin { get; private set; } = null!;

    public SimpleButton Pays { get; private set; } = null!;

    /// <summary>The counter of the player's score.</summary>
    public RollingNumber Gems { get; private set; } = null!;

    public void ShowLeader(LeaderboardUserData? first)
    {
        if (_leader == null) return;
        _leader.Node.Active = first != null;
        if (first != null) _leader.Configure(first);
    }

    /// <summary>Animates a chip that flies from the counter into the machine.</summary>
    public void ThrowChip()
    {
        Vector2 from = Chips.Icon.Node.Position, to = machine.Node.WorldPoint(new Vector2(0, machine.Node.Height * 0.42f));
        var chip = Pictures.Icon(Node, "ticket-color", 40).Node;
        chip.Position = from;
        chip.PositionAlong(new CurvedPath(from, Vector2.Lerp(from, to, 0.6f) + new Vector2((from.X - to.X) * 0.25f, MathF.Abs(to.Y - from.Y) * 0.3f), to), 0.35)
            .Ease(Easing.InOutQuad).OnEnd(chip.Destroy);
        chip.ScaleTo(0.5f, 0.35).Ease(Easing.InCubic);
        chip.RotationBy(-360, 0.35);
    }

    protected override void OnCreate()
    {
        var row = new Node("Buttons", Node);
        row.Add(new Row { Spacing = isCompact ? 10 : 18, Align = new Vector2(0.5f) });
        // The counter has a node of its own in the row, which can move that node while the counter shakes.
        Chips = Counter.Put(new Node("Chips", row).AsRow(gap: 0), "ticket-color", SlotsController.Instance.BalanceController.ChipsCount, isCompact ? 48 : 60);
        var honey = ButtonColors.Honey.In(SlotsThemeKeyColor.slots_main_app_color);
        Spin = Buttons.Put(row, honey, "slots_spin", size: isCompact ? new ButtonSize(68, 27, 38) : new ButtonSize(80, 32, 76));
        Spin.Button.IsMain = true;
        Pays = Buttons.Secondary(row, "um_slots_pays", isCompact ? null : "gem", isCompact ? new ButtonSize(48, 17, 20) : new ButtonSize(58, 20, 26));
        Arrange();
    }

    protected override void OnResize() => Arrange();

    private void Arrange()
    {
        if (Chips == null) return;
        var size = Node.Size;
        bool isWide = !isCompact && size.X > size.Y;
        if (_cards == null || isWide != _isWide) PutCards(isWide);
        float scale = ScaleFor(size) / SlotsMachine.DesignSize.X, height = SlotsMachine.DesignSize.Y * scale, buttons = isCompact ? 68 : 80;
        float above = isWide ? 0 : CardsTop + FlatHeight;
        // A third of the free space is above the machine, and a third above the buttons. The landscape layout has fixed distances.
        float gap = (size.Y - above - height - buttons) / 3;
        float top = isWide ? (size.Y - 658) / 2 + 86 : above + gap, below = isWide ? 46 : gap;
        machine.Node.Anchor = new Vector2(0.5f, 1);
        machine.Node.Scale = new Vector2(scale);
        // The lever makes the machine wider on one side only.
        machine.Node.Offset = new Vector2(isWide ? 0 : -12 * scale, -top - height / 2);
        rays.Node.Anchor = new Vector2(0.5f, 1);
        rays.Node.Offset = machine.Node.Offset;
        // Long labels shrink before they leave the screen.
        Spin.Node.Parent?.Stretch(12, 0, 12).Inset(Edge.Top, top + height + below, buttons);
        PlaceCards(size, top + 44);
    }

    private float ScaleFor(Vector2 size) => !isCompact ? 366 : Math.Min(size.X, size.Y + 110) >= 340 ? 293 : 249;

    private void PutCards(bool isWide)
    {
        _isWide = isWide;
        int? gems = _cards == null ? null : Gems.Value;
        _cards?.DestroyNow();
        _cards = new Node("Cards", Node) { Index = 1 }.Stretch();
        _leader = SlotsMachineLeaderView.Put(new Node("Leader", _cards), isWide);
        var words = SideCard.Put(new Node("Gems", _cards), "gem", "um_slots_my_gems", isWide);
        var text = Labels.Line(words, TypeStyle.H1.WithSize(isWide ? 34 : 22), Words.Plain(""));
        Gems = text.Node.Add(new RollingNumber(text));
        if (gems is { } shown) Gems.Show(shown);
        CardsChanged?.Invoke();
    }

    private void PlaceCards(Vector2 size, float top)
    {
        if (_cards == null) return;
        float width = _isWide ? Math.Min(240, (size.X - 48 - 366 - 168) / 2) : (Math.Min(size.X - 32, 560) - 12) / 2;
        float away = _isWide ? 183 + 84 + width / 2 : 6 + width / 2, height = _isWide ? TallHeight : FlatHeight;
        for (int i = 0; i < 2; i++)
        {
            var card = _cards.Children[i];
            (card.Anchor, card.Size) = (new Vector2(0.5f, 1), new Vector2(width, height));
            card.Offset = new Vector2(i == 0 ? -away : away, -(_isWide ? top : CardsTop) - height / 2);
        }
    }
}
