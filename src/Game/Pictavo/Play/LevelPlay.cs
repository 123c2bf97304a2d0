namespace Twinsight.Game.Pictavo;

/// <summary>One visit of a picture: it restores what was placed before, lets the player place the rest group by group, and celebrates the end.</summary>
public sealed class LevelPlay : Component
{
    // In halves of the table's height.
    private const float SnapRadius = 0.04f, HintedSnapRadius = 0.2f;

    private const float WinScale = 1.05f;
    private const double RestoreSeconds = 3, GroupPause = 1.5, RewardDelay = 0.4, WinSeconds = 4, RestSeconds = 4, CalmSeconds = 0.2;

    private readonly GameView _table;

    private LevelPlay(GameView table, LevelModelData saved, LevelData data, PieceEvents events) =>
        (_table, Saved, LevelData, Events) = (table, saved, data, events);

    /// <summary>Raised when the last piece of the picture is placed; for a picture that was complete already, when it begins.</summary>
    public event Action? Completed;

    /// <summary>Raised when a group is complete, while it is still one of the groups.</summary>
    public event Action? GroupCompleted;

    /// <summary>Raised when the finished picture is about to come alive.</summary>
    public event Action? Celebrating;

    /// <summary>Raised when the player has seen enough of that.</summary>
    public event Action? Celebrated;

    public PieceEvents Events { get; }

    public LevelData LevelData { get; }

    public LevelModelData Saved { get; }

    /// <summary>The group that is being placed; null when all are done.</summary>
    public PieceGroup? CurrentGroup => LevelData.Groups.FirstOrDefault();

    /// <summary>How many pieces lie in their places. The save may also name some that the picture no longer has.</summary>
    public int PlacedCount => LevelData.PuzzleCount - LevelData.Groups.Sum(static group => group.DraggablePieces.Count);

    /// <summary>From the end of a group until the next one begins.</summary>
    public bool IsPending { get; private set; }

    /// <summary>The piece whose place is being shown. As long as that is so, pieces snap from farther away.</summary>
    public DraggablePiece? DraggablePieceUsingInHint { get; set; }

    /// <summary>Puts a picture onto the table.</summary>
    /// <param name="level">The picture with all its pieces; it belongs to the table from now on.</param>
    public static LevelPlay Put(GameView table, Node level, LevelModelData saved)
    {
        level.MoveTo(table.Inside, keepOnScreen: false);
        (level.LocalPosition, level.Scale, level.Active) = (Vector2.Zero, Vector2.One, true);
        foreach (var sprite in level.AllBelow<Sprite>(inactive: true)) sprite.OnlyInside = table.Mask;
        var events = new PieceEvents();
        var data = LevelData.Parse(level, events);
        // A picture's background begins at its foot.
        level.LocalPosition = new Vector2(0, -data.Size.Y / 2);
        foreach (var effect in level.AllBelow<RewardAnimationFX>(inactive: true)) events.Reward += effect.OnReward;
        var play = level.Add(new LevelPlay(table, saved, data, events));
        events.MatchPiece += play.OnMatch;
        return play;
    }

    /// <summary>Begins the visit, once everybody listens who has to.</summary>
    public void Begin()
    {
        Saved.SetPiecesCount(LevelData.PuzzleCount);
        LoadLevelProgress();
        if (CurrentGroup != null) return;
        Completed?.Invoke();
        ShowReward(BeginFeast());
    }

    /// <summary>Shows what is to be placed first.</summary>
    public void ShowFirstGroup()
    {
        if (CurrentGroup is { } group) Events.ShowGroup?.Invoke(group);
    }

    /// <summary>Lets a held piece snap into its place if it is near enough and its turn has come.</summary>
    /// <param name="target">Where the player wants it, on the table.</param>
    public bool TryMatch(DraggablePiece piece, Vector2 target)
    {
        float radius = (DraggablePieceUsingInHint != null ? HintedSnapRadius : SnapRadius) * _table.Size;
        if (Vector2.Distance(target, piece.OriginalPiece.Node.Position) >= radius || CurrentGroup is not { } group || !group.DraggablePieces.Contains(piece))
            return false;
        piece.DoMatch();
        if (group.DraggablePieces.Count == 0) CurrentGroupWasCompleted(group);
        return true;
    }

    /// <summary>The picture has swollen enough.</summary>
    public void Calm() => Node.ScaleTo(1, CalmSeconds).Ease(Easing.OutCubic);

    private void LoadLevelProgress()
    {
        foreach (var group in LevelData.Groups.ToList())
        {
            foreach (var piece in group.DraggablePieces.ToList())
            {
                if (!Saved.IdsOfMatchedPieces.Contains(piece.Id)) continue;
                piece.OriginalPiece.Show(RestoreSeconds);
                group.DraggablePieces.Remove(piece);
            }
            if (group.DraggablePieces.Count > 0) continue;
            group.GroupCompleted();
            LevelData.Groups.Remove(group);
        }
        Saved.SetCurrentGroupProgress(CurrentGroup?.Progress ?? 1);
    }

    private void OnMatch(DraggablePiece piece)
    {
        if (CurrentGroup is not { } group) return;
        Saved.MatchPiece(piece.Id);
        group.DraggablePieces.Remove(piece);
        Saved.SetCurrentGroupProgress(group.Progress);
    }

    private void CurrentGroupWasCompleted(PieceGroup group)
    {
        GroupCompleted?.Invoke();
        group.GroupCompleted();
        LevelData.Groups.Remove(group);
        IsPending = true;
        Feast? feast = null;
        if (LevelData.Groups.Count == 0)
        {
            Completed?.Invoke();
            // Who clicks now means all that is still to come.
            feast = BeginFeast();
        }
        Tween.Call(GroupPause, () => GoOnAfter(group, feast), this);
    }

    private void GoOnAfter(PieceGroup group, Feast? feast)
    {
        Events.HideGroup?.Invoke(group);
        if (CurrentGroup is { } next)
        {
            IsPending = false;
            Events.ShowGroup?.Invoke(next);
            Saved.SetCurrentGroupProgress(next.Progress);
        }
        // A quick player may have placed the last group meanwhile, whose own pause is not over.
        else if (feast != null) ShowReward(feast);
    }

    private Feast BeginFeast()
    {
        var feast = Node.Add(new Feast());
        // Each picture takes its time, as the first one does.
        feast.Begin(isFirst: true);
        return feast;
    }

    /// <summary>Lets the picture come alive, until the player has seen enough or clicks.</summary>
    private void ShowReward(Feast feast)
    {
        Celebrating?.Invoke();
        new Sequence(this)
            .Interval(RewardDelay)
            .Call(() =>
            {
                foreach (var piece in LevelData.Pieces) piece.ShowNow();
                foreach (var part in LevelData.AdditionalGroup) part.Active = true;
                Events.Reward?.Invoke();
                RewardAnimationFlashFX.Play(_table);
            })
            .Append(Node.ScaleTo(WinScale, WinSeconds).Ease(Easing.InOutSine))
            .Interval(RestSeconds)
            .OnEnd(() =>
            {
                feast.Remove();
                Celebrated?.Invoke();
            });
    }
}
