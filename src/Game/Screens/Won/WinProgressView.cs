namespace Twinsight.Game;

/// <summary>The tile that shows the number of wins towards the next coins, and how many coins there will be.</summary>
public sealed class WinProgressView : Component
{
    private const float EmptySeconds = 0.4f;

    private readonly Tile _tile;
    private readonly Node _prize, _coin;
    private readonly Text _coinsCount;
    private Tween? _fade;

    private WinProgressView(Tile tile, Node prize, Node coin, Text coinsCount) => (_tile, _prize, _coin, _coinsCount) = (tile, prize, coin, coinsCount);

    /// <summary>Raised when the tile begins to appear.</summary>
    public event Action? ProgressShowing;

    /// <summary>Raised when the bar has reached its new length.</summary>
    public event Action? ProgressCompleted;

    public static WinProgressView Put(Node row)
    {
        var tile = Tile.Put(row, "Coins", "chest-color", ButtonColors.Honey, isButton: false);
        tile.HasSteps = true;
        var prize = new Node("Prize", tile.Head).AsRow(3);
        prize.Add(new LayoutItem { KeepsPreferredSize = true });
        // The icon shows a closed chest, so a coin beside the number shows what is in it.
        var coin = Pictures.Icon(prize, "coin", Measures.Of(22, phone: 16)).Node;
        return tile.Node.Add(new WinProgressView(tile, prize, coin, Labels.Line(prize, TypeStyle.H3.WithSize(Measures.Of(16.5f, phone: 13)), Words.Plain("+0"))));
    }

    /// <summary>Resets the progress after the coins were collected.</summary>
    public void ResetProgress()
    {
        _prize.Active = false;
        _tile.Title.SetText(Words.Format("win_progress_levels_counter", 0, _tile.Steps.Steps));
        Tween.Value(_tile.Steps.Value, 0, EmptySeconds, value => _tile.Steps.Value = value, this);
    }

    /// <summary>Sets the reward. The tile stays hidden until a win is counted.</summary>
    /// <param name="isBoxMode">Whether the coins come in a chest.</param>
    public void SetReward(int coinsReward, bool isBoxMode)
    {
        _coinsCount.SetText(Words.Plain("+" + Numbers.Text(coinsReward)));
        _tile.Icon.ShowIcon(isBoxMode ? "chest-color" : "coin");
        _coin.Active = isBoxMode;
        Node.GetOrAdd<Group>().Alpha = 0;
    }

    /// <summary>Fades in the tile on the first call, then fills the bar.</summary>
    /// <param name="from">The number of steps filled at first.</param>
    /// <param name="duration">The seconds in which the other steps are filled.</param>
    public void SetProgress(int count, int levels, int from, float duration, Action? onComplete = null)
    {
        _tile.Title.SetText(Words.Format("win_progress_levels_counter", count, levels));
        (_tile.Steps.Steps, _tile.Steps.Value) = (levels, from);
        // Before that, it would look as if this win had brought the coins.
        _prize.Active = count == levels;
        if (_fade != null) return;
        var (fade, delay) = WidgetsAnimationSequenceResolver.GetAnimationConfig(WidgetsAnimationSequenceResolver.WidgetType.Progress);
        var group = Node.GetOrAdd<Group>();
        group.Alpha = 0;
        _fade = WidgetsAnimationSequenceResolver.PauseUntilArrival(group.AlphaTo(1, fade).After(delay).OnStart(() => ProgressShowing?.Invoke()).OnEnd(Fill));

        void Fill() => Tween.Value(from, count, duration, value => _tile.Steps.Value = value, this).Ease(Easing.OutCubic).OnEnd(() =>
        {
            ProgressCompleted?.Invoke();
            onComplete?.Invoke();
        });
    }
}
