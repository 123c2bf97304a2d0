/*
 * Plays transitions between two windows as large as the screen and checks positions before, during
 * and after them. A transition puts the windows in their starting places when it is called, and
 * stepping the game then moves them. Its end callback raises _ends, so the count shows both that
 * it has ended and that it did so only once.
 */
using WindowSwipeTransitionForward = Twinsight.Framework.UI.WindowSwipeTransitionForward;

namespace Twinsight.Extras.Tests;

public sealed class TransitionTests : IDisposable
{
    private readonly Headless _game = new(new Vector2(1000, 800));
    private readonly Node _old, _next;
    private int _ends;

    /// <summary>
    /// The windows are made here and not in field initializers, because NewWindow needs the
    /// instance field _game.
    /// </summary>
    public TransitionTests() => (_old, _next) = (NewWindow("Old"), NewWindow("Next"));

    [Fact]
    public void A_modal_window_moves_the_previous_one_back_and_restores_it()
    {
        foreach (var window in (Node[])[_old, _next])
        {
            // The content is created first, as Children[0] is used below to find it.
            var content = new Node("Content", window) { Size = new Vector2(600, 400) };
            var background = new Node("Background", window).Add(new PlainColor());
            window.Add(new ModalWindowBehaviour(content, background, new Node("Inside", content).Add(new Group()), new Node("All", content).Add(new Group())));
        }
        Node below = _old.Children[0], above = _next.Children[0];
        new ModalWindowTransition(QuorTransitionType.Forward, ModalOpenType.New).Transition(_old, _next, () => _ends++);
        // No frame has run yet: the new window already waits one full screen height, 800, away
        // from its place.
        Assert.Equal(-800, above.Offset.Y);
        _game.StepSeconds(0.4);
        // The window behind is not hidden. Its content shrinks to 95 percent and is shifted, and
        // its group "All" becomes opaque.
        Assert.Equal((1, Vector2.Zero, new Vector2(0.95f)), (_ends, above.Offset, below.Scale));
        Assert.Equal(22.631579f, below.Offset.Y, 0.001f);
        Assert.Equal(1, below.Find("All")?.Get<Group>()?.Alpha);

        // On the way back the windows change roles: _next leaves and _old returns. Both contents
        // must end at offset zero, so that either window can be opened again.
        new ModalWindowTransition(QuorTransitionType.Back, ModalOpenType.New).Transition(_next, _old, () => _ends++);
        _game.StepSeconds(0.4);
        Assert.Equal((2, Vector2.Zero, Vector2.One, Vector2.Zero), (_ends, below.Offset, below.Scale, above.Offset));
        Assert.Equal(0, below.Find("All")?.Get<Group>()?.Alpha);
    }

    /// <summary>
    /// The expected offset is the starting place, one screen height or width away.
    /// </summary>
    [Theory]
    [InlineData(ESwipeAnimationType.DownUp, 0, 800)]
    [InlineData(ESwipeAnimationType.FromLeftToRight, -1000, 0)]
    public void Swipes_in_game_time_wait_while_the_game_clock_is_stopped(ESwipeAnimationType way, float x, float y)
    {
        // The 0.4 seconds are longer than the swipe of 0.3, so it would have ended if it did not
        // follow the game clock. Once the clock runs again, the same time is enough.
        _game.App.Clock.Scale = 0;
        new WindowSwipeTransitionForward(way, 0.3f).Transition(_old, _next, () => _ends++);
        _game.StepSeconds(0.4);
        Assert.Equal((0, new Vector2(x, y)), (_ends, _next.Offset));
        _game.App.Clock.Scale = 1;
        _game.StepSeconds(0.4);
        Assert.Equal((1, Vector2.Zero), (_ends, _next.Offset));
    }

    public void Dispose() => _game.Dispose();

    private Node NewWindow(string name) => new Node(name, _game.App.Scenes.Active.Root) { Size = new Vector2(1000, 800) };
}
