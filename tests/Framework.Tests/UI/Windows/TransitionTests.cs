/*
 * Runs window transitions and popup animations on bare nodes, without a windows manager. Both
 * nodes are as large as the 1000 by 800 screen, so a full slide moves one by 1000 or 800. Tests
 * advance the headless game by frames or seconds, and the callbacks raise _ends, which shows
 * whether an animation has ended and how often it said so.
 */
namespace Twinsight.Framework.Tests.UI.Windows;

public sealed class TransitionTests : IDisposable
{
    private readonly Headless _game = new(new Vector2(1000, 800));
    private readonly Node _old, _next;
    private int _ends;

    public TransitionTests() => (_old, _next) = (NewWindow("Old"), NewWindow("Next"));

    /// <summary>
    /// The vector is the farthest offset that either window reaches, be it the start of the
    /// entering one or the target of the leaving one. Its sign tells the side.
    /// </summary>
    public static TheoryData<IWindowTransition, Vector2> Ways => new()
    {
        { new QuorTransition(QuorTransitionType.Forward, QuorTransitionDirection.FromLeftToRight), new(-1000, 0) },
        { new QuorTransition(QuorTransitionType.Forward, QuorTransitionDirection.DownToUp), new(0, -800) },
        { new QuorTransition(QuorTransitionType.Back, QuorTransitionDirection.UpToDown), new(0, -800) },
        { new WindowSwipeTransitionForward(ESwipeAnimationType.Down, 0.3f), new(0, -800) },
        { new WindowSwipeTransitionForward(ESwipeAnimationType.FromRightToLeft, 0.3f), new(1000, 0) },
        { new WindowSwipeTransitionBack(ESwipeAnimationType.DownUp, 0.3f), new(0, -800) },
    };

    [Theory]
    [MemberData(nameof(Ways))]
    public void Windows_slide_in_and_out_in_the_right_direction_and_time(IWindowTransition transition, Vector2 far)
    {
        var farthest = Vector2.Zero;
        transition.Transition(_old, _next, () => _ends++);
        for (int frame = 0; frame < 17; frame++)
        {
            // Offsets are read before the step, so the starting position of an entering window
            // counts too.
            foreach (var window in (Node[])[_old, _next])
                if (window.Offset.Length() > farthest.Length()) farthest = window.Offset;
            _game.Step();
        }
        Assert.Equal(0, _ends);
        // In the last frame the leaving window has almost reached its target.
        Assert.Equal(0, Vector2.Distance(far, farthest), 10f);
        _game.Step(4);
        // The leaving window must return to zero as well, or it would be out of place when shown
        // again.
        Assert.Equal((1, Vector2.Zero, Vector2.Zero), (_ends, _old.Offset, _next.Offset));
    }

    [Fact]
    public void Windows_are_animated_while_the_game_clock_is_stopped()
    {
        _game.App.Clock.Scale = 0;
        new QuorTransition(QuorTransitionType.Forward, QuorTransitionDirection.DownToUp).Transition(_old, _next, () => _ends++);
        new WindowSwipeTransitionForward(ESwipeAnimationType.Down, 0.3f).Transition(_next, _old, () => _ends++);
        _old.Add(new PopupShowAnimation(null)).PlayShow(() => { }, () => _ends++);
        // The animations share nodes, which does no harm here, as only their three end callbacks
        // are counted.
        _game.StepSeconds(0.4);
        Assert.Equal(3, _ends);
    }

    [Fact]
    public void A_popup_grows_when_it_opens_and_shrinks_when_it_closes()
    {
        var body = _next.Add(new Group());
        // The component sits on _old but must animate the node that holds the group, _next. It
        // starts at scale 0.7 and alpha 0.
        _old.Add(new PopupShowAnimation(body)).PlayShow(() => Assert.Equal((new Vector2(0.7f), 0), (_next.Scale, body.Alpha)), () => _ends++);
        _game.StepSeconds(0.28);
        Assert.Equal(0, _ends);
        _game.StepSeconds(0.05);
        Assert.Equal((1, Vector2.One, 1), (_ends, _next.Scale, body.Alpha));

        _old.Add(new PopupHideAnimation(body)).PlayHide(() => _ends++, () => _ends++);
        _game.StepSeconds(0.18);
        Assert.InRange(_next.Scale.X, 0.7f, 0.75f);
        Assert.Equal(1, _ends);
        _game.StepSeconds(0.05);
        // Both callbacks of PlayHide run at the end, raising the count from 1 to 3, and scale and
        // alpha are restored for the next opening.
        Assert.Equal((3, Vector2.One, 1), (_ends, _next.Scale, body.Alpha));
    }

    public void Dispose() => _game.Dispose();

    private Node NewWindow(string name) => new Node(name, _game.App.Scenes.Active.Root) { Size = new Vector2(1000, 800) };
}
