namespace Twinsight.Slots;

/// <summary>The rows of the leaderboard's list, also while the player's own is on its way from one place to another.</summary>
/// <remarks>Then its old place closes while the new one opens, so that the others slide by one.</remarks>
internal sealed class LeaderboardRows(float edge) : IListSource
{
    private const float Height = LeaderboardPlayerEntryView.Height;

    private readonly Template _row = new("Row", node => LeaderboardPlayerEntryView.Build(node, edge));
    private readonly Template _gap = new("Gap", static node => node.Add(new ListCell()));
    private PlayerEntryConfig _config = new([]);
    private IReadOnlyList<LeaderboardUserData> _data = [];
    private int _old = -1;
    private float _moved;
    private bool _isLifted, _isRenumbered;

    /// <summary>The player's place, counting from 0; -1 when he is not among them.</summary>
    public int PlayerRank { get; private set; } = -1;

    /// <summary>Where the player was; -1 when he has not moved.</summary>
    public int OldRank => _old;

    /// <summary>Where the player's row stands now among the entries of the list.</summary>
    public int PlayerEntry => IsMoving ? OldGap : PlayerRank;

    public int Count => _data.Count + (IsMoving ? 1 : 0);

    public bool IsMoving => _old >= 0;

    // The two places among the entries.
    private int OldGap => PlayerRank < _old ? _old + 1 : _old;

    private int NewGap => PlayerRank < _old ? PlayerRank : PlayerRank + 1;

    public void UseConfig(PlayerEntryConfig config) => _config = config;

    /// <param name="oldRank">Where the player's row is shown at first; it moves from there only when told to. -1 for its own place.</param>
    public void Set(IReadOnlyList<LeaderboardUserData> data, int oldRank)
    {
        (_data, PlayerRank) = (data, data.FirstOrDefault(row => row.IsPlayer)?.ServerPosition ?? -1);
        // There may be fewer rows than then.
        int old = Math.Min(oldRank, data.Count - 1);
        _old = PlayerRank < 0 || old == PlayerRank ? -1 : old;
        (_moved, _isLifted, _isRenumbered) = (0, false, false);
    }

    /// <summary>Leaves a gap where the player's row was: somebody else shows it now.</summary>
    public void Lift() => _isLifted = true;

    /// <param name="moved">How far the gap has moved, 0 to 1.</param>
    public void Move(float moved) => _moved = moved;

    /// <summary>Writes the new places on the rows.</summary>
    public void Renumber() => _isRenumbered = true;

    /// <summary>Everything is where it belongs.</summary>
    public void EndMove() => _old = -1;

    /// <summary>Shows the player's own row, at the old or the new place.</summary>
    public void ShowPlayer(LeaderboardPlayerEntryView view, bool isNew)
    {
        int place = isNew || !IsMoving ? PlayerRank : _old;
        view.ConfigureEntryView(_data[PlayerRank] with { ServerPosition = place }, _config.MedalFor(place), hasDivider: false);
    }

    public float SizeOf(int index) => !IsMoving ? Height : index == OldGap ? Height * (1 - _moved) : index == NewGap ? Height * _moved : Height;

    public ListCell CellFor(int index, RecyclingList list)
    {
        bool isOwn = index == PlayerEntry;
        if (IsMoving && (index == NewGap || isOwn && _isLifted)) return list.Take(_gap);
        var cell = (LeaderboardPlayerEntryView)list.Take(_row); // the template makes nothing else
        if (isOwn)
        {
            ShowPlayer(cell, isNew: false);
            return cell;
        }
        var row = IsMoving ? GetOther(index - (index > OldGap ? 1 : 0) - (index > NewGap ? 1 : 0)) : _data[index];
        cell.ConfigureEntryView(row, _config.MedalFor(row.ServerPosition), hasDivider: index > 0 && index - 1 != PlayerEntry);
        return cell;
    }

    /// <summary>One of those that are not the player's, counted without that.</summary>
    private LeaderboardUserData GetOther(int index)
    {
        var row = _data[index < PlayerRank ? index : index + 1];
        return _isRenumbered ? row : row with { ServerPosition = index < _old ? index : index + 1 };
    }
}
