namespace Twinsight.Game.Pictavo;

/// <summary>Runs an open picture: restores the placed pieces, lets the player place the rest group by group, and plays the final animation.</summary>
public sealed class LevelPlay : Component
{
    // As a fraction of half the table's visible height.
    private const float SnapRadius = 0.04f, HintedSnapRadius = 0.2f;

    private const float WinScale = 1.05f;
    private const double RestoreSeconds = 3, GroupPause = 1.5, RewardDelay = 0.4, WinSeconds = 4, RestSeconds = 4, ResetScaleSeconds = 0.2;

    private readonly GameView _table;

    private LevelPlay(GameView table, LevelModelData saved, LevelData data, PieceEvents events) =>
        (_table, SavedProgress, LevelData, Events) = (table, saved, data, events);

    /// <summary>Raised when the last piece of the picture is placed, or in <see cref="RestoreAndStart"/> if the picture was already complete.</summary>
    public event Action? Completed;

    /// <summary>Raised when a group is complete, before it is removed from the groups.</summary>
    public event Action? GroupCompleted;

    /// <summary>Raised when the final animation starts.</summary>
    public event Action? CelebrationStarted;

    /// <summary>Raised when the final animation has ended.</summary>
    public event Action? CelebrationEnded;

    public PieceEvents Events { get; }

    public LevelData LevelData { get; }

    public LevelModelData SavedProgress { get; }

    /// <summary>The group being placed; null when all groups are complete.</summary>
    public PieceGroup? CurrentGroup => LevelData.Groups.FirstOrDefault();

    /// <summary>The number of placed pieces in the picture. The saved progress may contain pieces that the picture no longer has.</summary>
    public int PlacedCount => LevelData.PuzzleCount - LevelData.Groups.Sum(static group => group.DraggablePieces.Count);

    /// <summary>Whether a group is complete and the next one has not begun yet.</summary>
    public bool IsPending { get; private set; }

    /// <summary>The piece for which a hint is shown; null for none. During a hint, pieces snap from a larger distance.</summary>
    public DraggablePiece? DraggablePieceUsingInHint { get; set; }

    /// <summary>Puts a picture on the table.</summary>
    /// <param name="level">The root node of the picture, which belongs to the table from now on.</param>
    public static LevelPlay Put(GameView table, Node level, LevelModelData saved)
    {
        level.MoveTo(table.PictureContent, keepOnScreen: false);
        (level.LocalPosition, level.Scale, level.Active) = (Vector2.Zero, Vector2.One, true);
        foreach (var sprite in level.AllBelow<Sprite>(inactive: true)) sprite.OnlyInside = table.Mask;
        var events = new PieceEvents();
        var data = LevelData.Parse(level, events);
        // The origin of a picture's nodes is at the lower edge of its background.
        level.LocalPosition = new Vector2(0, -data.Size.Y / 2);
        foreach (var effect in level.AllBelow<RewardAnimationFX>(inactive: true)) events.Reward += effect.OnReward;
        var play = level.Add(new LevelPlay(table, saved, data, events));
        events.MatchPiece += play.OnMatch;
        return play;
    }

    /// <summary>Restores the progress and starts the game. Subscribe to the events before.</summary>
    public void RestoreAndStart()
    {
        SavedProgress.SetPiecesCount(LevelData.PuzzleCount);
        LoadLevelProgress();
        if (CurrentGroup != null) return;
        Completed?.Invoke();
        ShowReward(StartCelebration());
    }

    /// <summary>Shows the first group to place.</summary>
    public void ShowFirstGroup()
    {
        if (CurrentGroup is { } group) Events.GroupShown?.Invoke(group);
    }

    /// <summary>Snaps a held piece into its place if it is near enough and belongs to the current group. Returns whether it did.</summary>
    /// <param name="target">The position at which the player holds the piece, on the table.</param>
    public bool TryMatch(DraggablePiece piece, Vector2 target)
    {
        float radius = (DraggablePieceUsingInHint != null ? HintedSnapRadius : SnapRadius) * _table.Size;
        if (Vector2.Distance(target, piece.OriginalPiece.Node.Position) >= radius || CurrentGroup is not { } group || !group.DraggablePieces.Contains(piece))
            return false;
        piece.DoMatch();
        if (group.DraggablePieces.Count == 0) CurrentGroupWasCompleted(group);
        return true;
    }

    /// <summary>Scales the picture back to its normal size after the final animation.</summary>
    public void ResetScale() => Node.ScaleTo(1, ResetScaleSeconds).Ease(Easing.OutCubic);

    private void LoadLevelProgress()
    {
        foreach (var group in LevelData.Groups.ToList())
        {
            foreach (var piece in group.DraggablePieces.ToList())
            {
                if (!SavedProgress.IdsOfMatchedPieces.Contains(piece.Id)) continue;
                piece.OriginalPiece.Show(RestoreSeconds);
                group.DraggablePieces.Remove(piece);
            }
            if (group.DraggablePieces.Count > 0) continue;
            group.GroupCompleted();
            LevelData.Groups.Remove(group);
        }
        SavedProgress.SetCurrentGroupProgress(CurrentGroup?.Progress ?? 1);
    }

    private void OnMatch(DraggablePiece piece)
    {
        if (CurrentGroup is not { } group) return;
        SavedProgress.MatchPiece(piece.Id);
        group.DraggablePieces.Remove(piece);
        SavedProgress.SetCurrentGroupProgress(group.Progress);
    }

    private void CurrentGroupWasCompleted(PieceGroup group)
    {
        GroupCompleted?.Invoke();
        group.GroupCompleted();
        LevelData.Groups.Remove(group);
        IsPending = true;
        WinAnimationSpeed? animationSpeed = null;
        if (LevelData.Groups.Count == 0)
        {
            Completed?.Invoke();
            // Begins before the pause, so that a click during the pause skips the whole final animation.
            animationSpeed = StartCelebration();
        }
        Tween.Call(GroupPause, () => ContinueAfterGroup(group, animationSpeed), this);
    }

    private void ContinueAfterGroup(PieceGroup group, WinAnimationSpeed? animationSpeed)
    {
        Events.GroupHidden?.Invoke(group);
        if (CurrentGroup is { } next)
        {
            IsPending = false;
            Events.GroupShown?.Invoke(next);
            SavedProgress.SetCurrentGroupProgress(next.Progress);
        }
        // Without a celebration, the player has placed the last group during this pause. That group's own pause starts the final animation.
        else if (animationSpeed != null) ShowReward(animationSpeed);
    }

    private WinAnimationSpeed StartCelebration()
    {
        var animationSpeed = Node.Add(new WinAnimationSpeed());
        // Every picture gets the long animation, which other levels have only after the first win.
        animationSpeed.Start(isFirst: true);
        return animationSpeed;
    }

    /// <summary>Plays the final animation, which ends by itself or by a click.</summary>
    private void ShowReward(WinAnimationSpeed animationSpeed)
    {
        CelebrationStarted?.Invoke();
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
                animationSpeed.Remove();
                CelebrationEnded?.Invoke();
            });
    }
}
