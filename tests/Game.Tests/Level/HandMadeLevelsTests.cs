/*
 * Plays the drawn levels from start to win by tapping the slots that DrawnLevels measured.
 * Problems are collected as text and asserted at the end, so that one run reports the trouble of
 * all levels.
 */
namespace Twinsight.Game.Tests;

public sealed class HandMadeLevelsTests
{
    /// <summary>Plays each level twice: with lives on picture A, and against the clock on picture B.</summary>
    [Fact]
    public void Every_level_can_be_won_by_taps_on_either_picture()
    {
        var levels = DrawnLevels.Read();
        // With no levels the loops would do nothing and the test would pass.
        Assert.NotEmpty(levels);
        var troubles = new List<string>();
        foreach (var (name, layout) in levels)
            for (int panel = 0; panel < 2; panel++)
            {
                using var stage = new LevelStage(layout, hasLives: panel == 0, isKept: false);
                foreach (var slot in layout.skins.slots)
                {
                    if (slot.layer == Layers.BG) continue;
                    stage.Find(slot.name, panel);
                    // The first tap may find an overlapping difference instead.
                    if (!stage.Level.ImageStatuses[slot.name]) stage.Find(slot.name, panel);
                    if (!stage.Level.ImageStatuses[slot.name]) troubles.Add($"{name}: {slot.name} can't be found in picture {"AB"[panel]}.");
                }
                // The outcome is read only after two seconds of game time, not right after the
                // last tap.
                stage.Game.StepSeconds(2);
                if (stage.Outcome != "won") troubles.Add($"{name} is not won.");
                // Lives count only in the round on picture A; a notice counts as trouble in both
                // rounds.
                if (stage.Window.Notices.Count > 0 || panel == 0 && stage.Window.Lives < 3) troubles.Add($"{name}: a tap on a difference counts as a miss.");
            }
        Assert.Empty(troubles);
    }
}
