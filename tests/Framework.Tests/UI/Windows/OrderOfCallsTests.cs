/*
 * Compares the complete call log of one step with an expected list, so a missing, extra or
 * misplaced call fails the test. The windows of "before" are opened and settled first, then the
 * log is cleared and the step is played to its end. TestWindow writes most entries from its
 * overrides, for example "on" and "off" when it subscribes and unsubscribes.
 */
namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>Tests the order of the calls that windows get when they open and close one after another.</summary>
public sealed class OrderOfCallsTests
{
    /// <summary>
    /// The three ways to open B over A differ in what A gets: a plain open hides A before B shows,
    /// "slide" shows B before A hides, and "popup" lets A rest without hiding it. In each case A is
    /// "off" first and B is "on" last, so the two never listen together.
    /// </summary>
    [Theory]
    [InlineData("", "A", "A show, A opened, A stands, A on")]
    [InlineData("A", "B", "A off, A hide, B opened, A rests, A closed, B show, B stands, B on")]
    [InlineData("A; wait; B", "back", "B off, B hide, A opened, B rests, B closed, A show, A stands, A on")]
    [InlineData("A", "popup B", "A off, A rests, B show, B opened, B stands, B on")]
    [InlineData("A; wait; popup B", "back", "A stands, B off, B hide, A opened, B rests, B closed, A on")]
    [InlineData("A", "slide B", "A off, B show, B stands, B opened, A hide, A rests, A closed, B on")]
    [InlineData("A; wait; B; wait; C", "back 2", "B rests, B closed, C off, C hide, A opened, C rests, C closed, A show, A stands, A on")]
    [InlineData("A; wait; B; wait; C", "return A", "B rests, B closed, C off, C hide, A opened, C rests, C closed, A show, A stands, A on")]
    [InlineData("A; wait; B; wait; C", "close B", "B rests, B closed")]
    [InlineData("A; wait; B; wait; C", "all", "C off, C hide, C rests, C closed, B rests, B closed, A rests, A closed")]
    [InlineData("A", "A", "A off, A hide, A opened, A rests, A closed, A show, A stands, A on")]
    [InlineData("A", "tell A", "A opened")]
    [InlineData("A; wait; B", "tell A", "A tell hello, B off, B hide, A opened, B rests, B closed, A show, A stands, A on")]
    [InlineData("OneOff", "A", "OneOff off, OneOff hide, A opened, OneOff rests, OneOff closed, OneOff ends, A show, A stands, A on")]
    [InlineData("OneOff; wait; A", "back", "A off, A hide, OneOff opened, A rests, A closed, OneOff show, OneOff stands, OneOff on")]
    [InlineData("A", "back", "A off, A hide, A rests, A closed")]
    [InlineData("A; wait; popup B", "topmost", "B off, B hide, A hide, B rests, B closed, A rests, A closed")]
    public void Windows_get_their_calls_in_the_right_order(string before, string step, string calls)
    {
        using var stage = new WindowStage();
        // The first row starts without a window, so there is nothing to play or wait for.
        if (before.Length > 0) stage.Play(before + "; wait");
        WindowStage.Calls.Clear();
        stage.Play(step + "; wait");
        Assert.Equal(calls, string.Join(", ", WindowStage.Calls));
    }
}
