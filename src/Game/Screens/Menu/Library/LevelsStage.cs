/*
 * Shows the one-line header of a stage in a locked, an unlocked or a completed look. Put creates
 * the parts of all three looks once, side by side in a row, and SetStage then fills in the texts
 * and activates only the parts of the wanted look. One instance can therefore be given another
 * stage at any time.
 */
namespace Twinsight.Game;

/// <summary>The header of a stage: its number, and the player's progress or a lock with the numbers of the locked levels.</summary>
public sealed class LevelsStage : Component
{
    public const float Height = 40;

    private readonly Text _stage, _levels;
    private readonly StageBar _progressBar;
    private readonly Node _completed;

    private LevelsStage(Text stage, StageLock padlock, Group progress, StageBar way, Node completed, Text levels) =>
        (_stage, Lock, Progress, _progressBar, _completed, _levels) = (stage, padlock, progress, way, completed, levels);

    public StageLock Lock { get; }

    /// <summary>The part that shows the player's progress.</summary>
    public Group Progress { get; }

    public static LevelsStage Put(Node parent)
    {
        var node = new Node("Stage", parent).Stretch();
        node.Add(new Row { Spacing = 10, Align = new Vector2(0, 0.5f) });
        var stage = Labels.Line(node, TypeStyle.H2, Words.Plain(""));
        var padlock = StageLock.Put(node);
        // Takes up the free width, so the number and the lock stay on the left and the parts added
        // after it move to the right.
        new Node("Room", node).Add(new LayoutItem { FlexibleWidth = 1 });
        var way = StageBar.Put(node);
        var completed = new Node("Completed", node).AsRow(gap: 8);
        Labels.Line(completed, TypeStyle.H3.In(Tone.TealText), "library_stage_done");
        Disc.Flat(completed, 26, Tone.TealLight, "check", 16, Tone.White);
        var levels = Labels.Line(node, TypeStyle.H3.In(Tone.Ink2), Words.Plain(""));
        return node.Add(new LevelsStage(stage, padlock, way.Node.Add(new Group()), way, completed, levels));
    }

    /// <param name="state">The state to show; null for the stage's real state.</param>
    public void SetStage(RowDataStage stage, LevelsStageState? state = null)
    {
        var shown = state ?? stage.State;
        _stage.SetText(Words.Format("game_stage", stage.Number));
        _progressBar.Show(stage);
        _progressBar.Node.Active = shown == LevelsStageState.Unlocked;
        // Progress and Lock can be changed from outside, so each call restores the full opacity
        // here and the closed lock below.
        Progress.Alpha = 1;
        _completed.Active = shown == LevelsStageState.Completed;
        _levels.Node.Active = Lock.Node.Active = shown == LevelsStageState.Locked;
        string last = Numbers.Text(stage.Total);
        // With 20 levels before the stage, a total of 30 gives "21–30", and a total of 21 gives
        // just "21".
        _levels.SetText(Words.Plain(stage.Total > stage.LevelsBefore + 1 ? $"{Numbers.Text(stage.LevelsBefore + 1)}–{last}" : last));
        Lock.Close();
    }
}
