namespace Twinsight.Slots;

/// <summary>Provides the rows of the leaderboard, also while the player's row moves to another place.</summary>
/// <remarks>During the move, the gap at the old place closes while one opens at the new place, so that the other rows slide by one.</remarks>
internal sealed class LeaderboardRows(float edge) : IListSource
{
    private const float Height = LeaderboardPlayerEntryView.Height;

    private readonly Template _row = new("Row", node => LeaderboardPlayerEntryView.Build(node, edge));
    private readonly Template _gap = new("Gap", static node => node.Add(new ListCell()));
    private PlayerEntryConfig _config = new([]);
    private IReadOnlyList<LeaderboardUserData> _data = [];
    private int _oldRank = -1;
    private float _moveProgress;
    private bool _isPlayerHidden, _showsNewPlaces;

    /// <summary>The player's place, from 0; -1 if the player is not on the leaderboard.</summary>
    public int PlayerRank { get; private set; } = -1;

    /// <summary>The player's previous place; -1 if it has not changed.</summary>
    public int OldRank => _oldRank;

    /// <summary>The current index of the player's row in the list, where gaps count too.</summary>
    public int PlayerRowIndex => IsMoving ? OldGapIndex : PlayerRank;

    public int Count => _data.Count + (IsMoving ? 1 : 0);

    public bool IsMoving => _oldRank >= 0;

    // The indices of the two gaps in the list.
    private int OldGapIndex => PlayerRank < _oldRank ? _oldRank + 1 : _oldRank;

    private int NewGapIndex => PlayerRank < _oldRank ? PlayerRank : PlayerRank + 1;

    public void SetConfig(PlayerEntryConfig config) => _config = config;

    /// <param name="oldRank">The place where the player's row is shown until it is moved; -1 for its current place.</param>
    public void Set(IReadOnlyList<LeaderboardUserData> data, int oldRank)
    {
        (_data, PlayerRank) = (data, data.FirstOrDefault(row => row.IsPlayer)?.ServerPosition ?? -1);
        // The leaderboard may have fewer rows than before.
        int old = Math.Min(oldRank, data.Count - 1);
        _oldRank = PlayerRank < 0 || old == PlayerRank ? -1 : old;
        (_moveProgress, _isPlayerHidden, _showsNewPlaces) = (0, false, false);
    }

    /// <summary>Shows a gap in place of the player's row, while another view shows the row.</summary>
    public void HidePlayerRow() => _isPlayerHidden = true;

    /// <param name="moved">The progress of the move, from 0 to 1.</param>
    public void SetMoveProgress(float moved) => _moveProgress = moved;

    /// <summary>Shows the new places on the other rows.</summary>
    public void ShowNewPlaces() => _showsNewPlaces = true;

    /// <summary>Ends the move.</summary>
    public void EndMove() => _oldRank = -1;

    /// <summary>Fills a view with the player's row, at its old or new place.</summary>
    public void ShowPlayer(LeaderboardPlayerEntryView view, bool isNew)
    {
        int place = isNew || !IsMoving ? PlayerRank : _oldRank;
        view.ConfigureEntryView(_data[PlayerRank] with { ServerPosition = place }, _config.MedalFor(place), hasDivider: false);
    }

    public float SizeOf(int index) =>
        !IsMoving ? Height : index == OldGapIndex ? Height * (1 - _moveProgress) : index == NewGapIndex ? Height * _moveProgress : Height;

    public ListCell CellFor(int index, RecyclingList list)
    {
        bool isOwn = index == PlayerRowIndex;
        if (IsMoving && (index == NewGapIndex || isOwn && _isPlayerHidden)) return list.Take(_gap);
        var cell = (LeaderboardPlayerEntryView)list.Take(_row); // created by the template
        if (isOwn)
        {
            ShowPlayer(cell, isNew: false);
            return cell;
        }
        var row = IsMoving ? GetOtherPlayer(index - (index > OldGapIndex ? 1 : 0) - (index > NewGapIndex ? 1 : 0)) : _data[index];
        cell.ConfigureEntryView(row, _config.MedalFor(row.ServerPosition), hasDivider: index > 0 && index - 1 != PlayerRowIndex);
        return cell;
    }

    /// <summary>Returns one of the other players' rows. The index doesn't count the player's own row.</summary>
    private LeaderboardUserData GetOtherPlayer(int index)
    {
        var row = _data[index < PlayerRank ? index : index + 1];
        return _showsNewPlaces ? row : row with { ServerPosition = index < _oldRank ? index : index + 1 };
    }
}
