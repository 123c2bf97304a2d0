namespace Twinsight.Game;

/// <summary>A stage's header among the rows of the library.</summary>
public sealed class ScrollRowStage : ListCell
{
    private const float ShowLevelDuration = 0.5f;

    private readonly LevelsStage _header;
    private Sequence? _unlock;

    private ScrollRowStage(LevelsStage header) => _header = header;

    /// <summary>The duration of the animation that opens the lock of a new stage, in seconds.</summary>
    public static float UnlockDuration => StageLock.UnlockDuration + ShowLevelDuration;

    /// <summary>Whether the header at the top of the library covers this one.</summary>
    public bool IsCovered
    {
        set => _header.Node.Active = !value;
    }

    public static void Build(Node node) => node.Add(new ScrollRowStage(LevelsStage.Put(node)));

    /// <param name="left">The distance of the header from both sides.</param>
    /// <param name="below">The distance of the header from the first row.</param>
    public void SetData(RowDataStage stage, float left, float below)
    {
        _header.Node.Stretch(left, 0, left, below).Inset(Edge.Bottom, below, LevelsStage.Height);
        _unlock?.Stop();
        if (!stage.StageCompletedJustNow)
        {
            _header.SetStage(stage);
            return;
        }
        _header.SetStage(stage, LevelsStageState.Locked);
        // The won picture flies back to its cell first.
        _unlock = new Sequence(this).Call(() => stage.StageCompletedJustNow = false).Interval(ScrollItemLevelPreview.LevelCompleteDuration);
        _header.Lock.Open(_unlock);
        _unlock.Call(() =>
        {
            _header.SetStage(stage);
            _header.Progress.Alpha = 0;
            _header.Progress.AlphaTo(1, ShowLevelDuration);
        });
    }

    protected override void OnDisable() => _unlock?.Stop();
}
