namespace Twinsight.Game;

/// <summary>A stage's header: its number, and how far the player is, or a lock.</summary>
public sealed class LevelsStage : Component
{
    public const float Height = 40;

    private const float BarWidth = 150;

    private readonly Text _stage, _level;
    private readonly ProgressBar? _bar;
    private readonly Node _completed;

    private LevelsStage(Text stage, Text level, ProgressBar? bar, Node completed, StageLock padlock) =>
        (_stage, _level, _bar, _completed, Lock, Levels) = (stage, level, bar, completed, padlock, level.Node.Need<Group>());

    public StageLock Lock { get; }

    /// <summary>The part that says how far the player is.</summary>
    public Group Levels { get; }

    public static LevelsStage Put(Node parent)
    {
        var node = new Node("Stage", parent).Stretch();
        node.Add(new Row { Spacing = 12, Align = new Vector2(0, 0.5f) });
        var stage = Labels.Line(node, TypeStyle.H2, Words.Plain(""));
        new Node("Room", node).Add(new LayoutItem { FlexibleWidth = 1 });
        var bar = Measures.IsPhone ? null : ProgressBar.Put(node, 0);
        bar?.Node.Add(new LayoutItem { MinWidth = BarWidth, PreferredWidth = BarWidth, FlexibleWidth = 0, Priority = 2 });
        var level = Labels.Line(node, TypeStyle.H3.At(18), Words.Plain(""));
        var completed = new Node("Completed", node).AsRow(gap: 8);
        Labels.Line(completed, TypeStyle.H3.In(Tone.TealText), "library_stage_done");
        Disc.Flat(completed, 26, Tone.TealLight, "check", 16, Tone.White);
        return node.Add(new LevelsStage(stage, level, bar, completed, StageLock.Put(node)));
    }

    /// <param name="state">What is shown of the stage, if not what it is.</param>
    public void SetStage(RowDataStage stage, LevelsStageState? state = null)
    {
        var shown = state ?? stage.State;
        _stage.Say(Words.With("game_stage", stage.Number));
        _level.Say(Words.Plain($"{Numbers.Text(stage.Done)}/{Numbers.Text(stage.Total)}"));
        _level.Node.Active = shown == LevelsStageState.Unlocked;
        Levels.Alpha = 1;
        if (_bar != null)
        {
            _bar.Node.Active = shown == LevelsStageState.Unlocked;
            _bar.Show(stage.Share);
        }
        _completed.Active = shown == LevelsStageState.Completed;
        Lock.Node.Active = shown == LevelsStageState.Locked;
        Lock.Close();
    }
}
