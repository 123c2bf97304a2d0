/*
 * Plays short scripts of window steps on a WindowStage and checks which windows end up visible and
 * where input goes. Steps are split by semicolons; "wait" lets running animations end, and without
 * it the next step interrupts them. Seen lists the windows from bottom to top with a star after
 * the one that takes input, so "A B*" is popup B over A. TestWindow supplies the click and Escape
 * counters and most lines of the static call log.
 */
namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>Tests windows that are opened and closed while other windows are still animated.</summary>
public sealed class InterruptedStepsTests
{
    [Theory]
    [InlineData("A; popup B", "A B*")]
    [InlineData("A; popup B; close B", "A*")]
    [InlineData("A; popup B; wait; back", "A*")]
    [InlineData("A; close A", "")]
    [InlineData("A; wait; B; popup C", "B C*")]
    [InlineData("A; wait; B; popup C; wait; back", "B*")]
    [InlineData("A; wait; B; close B", "A*")]
    [InlineData("A; wait; B; close A", "B*")]
    [InlineData("A; wait; B; A", "A*")]
    [InlineData("A; wait; B; C; wait; back; wait; back", "A*")]
    [InlineData("A; wait; slide B; close B", "A*")]
    [InlineData("A; wait; slide B; popup C", "B C*")]
    [InlineData("A; wait; slide B; tell A", "A*")]
    [InlineData("A; wait; popup B; close B; popup B", "A B*")]
    [InlineData("A; wait; popup B; wait; back; popup C", "A C*")]
    [InlineData("A; wait; popup B; wait; popup B; wait; back", "A B*")]
    [InlineData("A; wait; popup B; wait; popup A", "B A*")]
    [InlineData("A; wait; OneOff; close OneOff; OneOff", "OneOff*")]
    [InlineData("OneOff; wait; A; close A", "OneOff*")]
    [InlineData("A; wait; B; all", "")]
    [InlineData("A; wait; slide B; all; C", "C*")]
    public void After_all_animations_only_the_top_window_takes_input(string script, string seen)
    {
        // Zero makes TestView leave out the show and hide animations, so each script also runs
        // with windows that switch at once.
        foreach (float seconds in (float[])[0.3f, 0])
        {
            using var stage = new WindowStage(seconds);
            stage.Play(script + "; wait");
            Assert.Equal(seen, stage.Seen());
        }
    }

    [Fact]
    public void Escape_and_back_are_ignored_while_a_window_is_opening()
    {
        using var stage = new WindowStage();
        stage.Play("A; wait; B; frame");
        Assert.Null(stage.Manager.Back());
        Assert.False(stage.Manager.CloseTopmost());
        stage.Game.Type(Key.Escape);
        stage.Play("wait");
        Assert.Equal("B*", stage.Seen());
    }

    /// <summary>
    /// Popup C interrupts the change from A to B. B is covered before its opening ends, so it never
    /// subscribes and "B on" stays out of the log.
    /// </summary>
    [Fact]
    public void An_interrupted_transition_reports_its_closed_window_late_and_keeps_newer_windows_on_top()
    {
        using var stage = new WindowStage();
        stage.Play("A; wait; B; popup C; frame");
        Assert.DoesNotContain("A closed", WindowStage.Calls);
        stage.Play("wait");
        Assert.Single(WindowStage.Calls, "A closed");
        Assert.DoesNotContain("B on", WindowStage.Calls);
    }

    /// <summary>
    /// DuringSubscribe runs inside A's OnSubscribe, before A assigns its own OnEscape. A thus sets
    /// its Escape action after asking for B, yet the key must reach B: counts (0, 1). Once B is
    /// closed, the next Escape belongs to A: (1, 1).
    /// </summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(0)]
    public void A_popup_opened_while_its_parent_subscribes_keeps_the_input_and_its_escape_action(float seconds)
    {
        using var stage = new WindowStage(seconds);
        TestWindow<WindowStage.A>.DuringSubscribe = m => m.Open<TestWindow<WindowStage.B>>(isPopup: true);
        stage.Play("A; wait; wait");
        Assert.Equal("A B*", stage.Seen());
        var (a, b) = (stage.Get<WindowStage.A>(), stage.Get<WindowStage.B>());
        stage.Game.Type(Key.Escape);
        Assert.Equal((0, 1), (a.Escapes, b.Escapes));

        stage.Play("back; wait");
        stage.Game.Type(Key.Escape);
        Assert.Equal((1, 1), (a.Escapes, b.Escapes));
        Assert.Equal("A*", stage.Seen());
    }

    /// <summary>
    /// TestWindow sets an empty OnEscape when it unsubscribes. If closing the covered B let that
    /// action take effect, C's counter would stay at 0.
    /// </summary>
    [Fact]
    public void Closing_a_covered_window_keeps_the_escape_action_of_the_top_window()
    {
        using var stage = new WindowStage();
        stage.Play("A; wait; popup B; wait; popup C; wait; close B; wait");
        stage.Game.Type(Key.Escape);
        Assert.Equal(1, stage.Get<WindowStage.C>().Escapes);
    }

    /// <summary>
    /// Both windows have their button in the middle, so one point serves A and B. The tap after A's
    /// opening counts; the one during B's opening must not fall through to A either.
    /// </summary>
    [Fact]
    public void Clicks_during_an_animation_are_ignored()
    {
        using var stage = new WindowStage();
        stage.Play("A; frame");
        var middle = stage.Game.App.Screen.Size / 2;
        stage.Game.TapAt(middle);
        stage.Play("wait");
        stage.Game.TapAt(middle);
        stage.Play("popup B; frame");
        stage.Game.TapAt(middle);
        stage.Play("wait");
        Assert.Equal((1, 0), (stage.Get<WindowStage.A>().Clicks, stage.Get<WindowStage.B>().Clicks));
    }

    [Fact]
    public void An_exception_in_a_window_does_not_block_the_others()
    {
        using var stage = new WindowStage(0);
        stage.Play("A; wait");
        // OnSubscribe clears this action before invoking it, so B throws once. With zero duration
        // the exception leaves Play itself, where Assert.Throws can catch it.
        TestWindow<WindowStage.B>.DuringSubscribe = _ => throw new InvalidOperationException("Broken.");
        Assert.Throws<InvalidOperationException>(() => stage.Play("B"));
        stage.Play("back; wait");
        Assert.Equal("A*", stage.Seen());
    }

    [Theory]
    [InlineData("B off", "C", "C*")]
    [InlineData("B hide", "C", "C*")]
    [InlineData("B rests", "back", "A*")]
    [InlineData("B closed", "close B", "A*")]
    [InlineData("B off", "popup C", "B C*")]
    [InlineData("OneOff ends", "back", "A*")]
    public void An_exception_while_a_window_closes_does_not_block_the_next_one(string failing, string step, string seen)
    {
        foreach (float seconds in (float[])[0.3f, 0])
        {
            using var stage = new WindowStage(seconds);
            using var log = new LogLines();
            stage.Play($"A; wait; {failing.Split(' ')[0]}; wait");
            // Set after the window has opened, so that the error strikes in the tested step. It
            // must not leave Play, but has to appear once in the log.
            WindowStage.Failing = failing;
            stage.Play(step + "; wait");
            Assert.Equal(seen, stage.Seen());
            Assert.Single(log.Errors);
        }
    }

    [Fact]
    public void After_any_series_of_steps_only_the_top_window_takes_input()
    {
        string[] steps =
        [
            "A", "B", "C", "OneOff", "popup A", "popup B", "popup OneOff", "slide A", "slide B", "slide C", "tell A", "tell B", "tell OneOff",
            "back", "back", "back", "back 2", "return A", "return B", "all", "frame", "frame", "frame", "wait",
        ];
        // The fixed seed repeats the same draws, so a failure can be reproduced. The duration is
        // drawn before the eight steps; changing the list or the order of draws changes the
        // scripts.
        var random = new Random(7);
        for (int run = 0; run < 500; run++)
        {
            using var stage = new WindowStage(random.Next(3) == 0 ? 0 : 0.3f);
            var script = string.Join("; ", Enumerable.Range(0, 8).Select(_ => steps[random.Next(steps.Length)])) + "; wait; wait";
            stage.Play(script);
            var seen = stage.Seen();
            var top = stage.Manager.GetTop()?.ScreenId;
            // With B on top, "A B*" passes, "A*" fails for its ending and "A* B*" for its second
            // star.
            Assert.True(top == null ? !seen.Contains('*') : seen.EndsWith(top + "*", StringComparison.Ordinal) && seen.Count(c => c == '*') == 1,
                $"{script}: {top} is on top, but '{seen}' is seen.");
        }
    }

    /// <summary>
    /// In OrderOfCallsTests the "topmost" step closes A along with popup B. Here C is opened while
    /// B's closing is being reported, and must survive the rest of that step.
    /// </summary>
    [Theory]
    [InlineData("C", "C*")]
    [InlineData("popup C", "A C*")]
    public void A_window_opened_by_a_window_closed_listener_stays_open(string next, string seen)
    {
        using var stage = new WindowStage(seconds: 0);
        stage.Play("A; wait; popup B; wait");
        stage.Manager.WindowClosed += closed =>
        {
            // Without this check, closing another window, such as A when C replaces it, would play
            // the step again.
            if (closed.ScreenId == "B") stage.Play(next);
        };
        stage.Play("topmost; wait");
        Assert.Equal(seen, stage.Seen());
    }
}
