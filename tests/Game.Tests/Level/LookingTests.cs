/*
 * Plays a level with two differences on a LevelStage and sends it raw input, then compares camera
 * sizes, camera positions and screen points. xUnit creates the class anew for each test case, so
 * no zoom or lost heart carries over. A camera size of 5 shows the whole picture and 2.5 is the
 * limit of 200%. Screen points depend on the current zoom and position, so the tests take them
 * from OnScreen either before a change, to compare with later, or after it, to tap the right
 * place. Touch, Hold and Steer let the game step between input events.
 */
namespace Twinsight.Game.Tests;

/// <summary>Tests moving and zooming a level's pictures with mouse, wheel, keys and fingers.</summary>
public sealed class LookingTests : IDisposable
{
    private readonly LevelStage _stage = new(LevelStage.Layout("cup A 300 200 200 100", "hat B 900 600 100 100"));

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Picture A's camera, which stands for both where a test has no need to compare them. It is
    /// looked up at each use, so it reads the current state.
    /// </summary>
    private Camera Camera => _stage.Cameras.GetCameraByIndex(0);

    [Fact]
    public void The_wheel_zooms_both_pictures_around_the_mouse()
    {
        // The point is taken before the zoom and asked for again after it: if the zoom is centred
        // on the mouse, the same place of the layout is still within a tenth of a pixel.
        var mouse = _stage.OnScreen(1000, 300, panel: 1);
        _stage.Game.TurnWheel(mouse, new(0, 2));
        Assert.True(Vector2.Distance(mouse, _stage.OnScreen(1000, 300, panel: 1)) < 0.1f);
        // The label fades in, and Shown ignores a label whose alpha is still 0.
        _stage.Game.StepSeconds(0.2);
        Assert.Equal(("133%, 133%", Camera.Size), (Shown(), _stage.Cameras.GetCameraByIndex(1).Size));
        // Twenty notches go far past the limit, so the size must stop at 5 / 2 = 2.5.
        _stage.Game.TurnWheel(mouse, new(0, 20));
        Assert.Equal((2.5f, "200%, 200%"), (Camera.Size, Shown()));
        // Zooming out completely must also undo the shift from zooming at an off-centre mouse: the
        // camera returns to the middle of picture A at (-20, 0), and the labels disappear.
        _stage.Game.TurnWheel(mouse, new(0, -20));
        _stage.Game.StepSeconds(0.2);
        Assert.Equal((5, new Vector2(-20, 0), ""), (Camera.Size, Camera.Node.Position, Shown()));
        // The label that the first notch shows must not take the second one.
        for (int i = 0; i < 2; i++)
        {
            // The point is worked out again for the second notch because the first one moves it on
            // the screen. Two single notches must add up to the same 133% as one turn of two.
            _stage.Game.TurnWheel(_stage.OnScreen(80, 855), new(0, 1));
            _stage.Game.StepSeconds(0.1);
        }
        Assert.Equal("133%, 133%", Shown());
    }

    [Fact]
    public void Keys_alone_can_find_a_difference_on_either_picture()
    {
        var game = _stage.Game;
        game.Type(Key.Tab);
        // One press must move the pointer visibly, but little enough to reach small differences.
        float before = PointerOn("Picture A").X;
        game.Type(Key.Right);
        Assert.InRange(PointerOn("Picture A").X - before, 3, 10);
        // The pointer has to be on the cup before Space, which taps where the pointer is. A tap
        // beside it would cost one of the three hearts.
        Steer("Picture A", _stage.OnScreen(300, 200));
        game.Type(Key.Space);
        Assert.Equal((1, 3), (_stage.Window.Stars, _stage.Window.Lives));
        game.Type(Key.Plus);
        game.StepSeconds(0.2);
        Assert.Equal("115%, 115%", Shown());

        // The pointer appears at the same place of the other picture. Holding a key at the edge moves the pictures.
        game.Type(Key.Tab);
        Assert.True(Vector2.Distance(_stage.OnScreen(300, 200, panel: 1), PointerOn("Picture B")) < 10);
        float left = Camera.Node.Position.X;
        // The camera moving right means that the picture moves left under the pointer, which shows
        // more of its right side.
        Hold(Key.Right, () => Camera.Node.Position.X > left + 0.1f);
        // The hat's screen position is only asked for now, since the zoom and the scrolling have
        // moved it.
        Steer("Picture B", _stage.OnScreen(900, 600, panel: 1));
        game.Type(Key.Enter);
        // PlainGameWindow reports the end of its win animation after 1.6 seconds; only then is the
        // outcome "won".
        game.StepSeconds(2);
        Assert.Equal((2, "won"), (_stage.Window.Stars, _stage.Outcome));
    }

    [Fact]
    public void One_key_press_too_many_costs_no_heart()
    {
        var game = _stage.Game;
        game.Type(Key.Tab);
        // The player may repeat the key press that started the level.
        game.Type(Key.Enter);
        Assert.Equal(3, _stage.Window.Lives);
        // Once the pointer has moved, the first Enter is a real miss. The second one comes a
        // second later at the same place and must be free, so 3 hearts become 2 and not 1.
        game.Type(Key.Right);
        for (int i = 0; i < 2; i++)
        {
            game.Type(Key.Enter);
            game.StepSeconds(1);
        }
        Assert.Equal(2, _stage.Window.Lives);
    }

    [Fact]
    public void A_dragged_picture_stays_under_the_mouse_and_the_other_one_follows()
    {
        // A whole picture has no room to be dragged, so the test zooms in first.
        _stage.Game.TurnWheel(_stage.OnScreen(800, 450), new(0, 20));
        Vector2 from = _stage.OnScreen(800, 450), way = new(-97, 31);
        _stage.Game.Drag(from, from + way);
        Assert.True(Vector2.Distance(from + way, _stage.OnScreen(800, 450)) < 0.1f);
        // The frames of the two pictures start 626 pixels apart, so picture B's point must have
        // moved by the same way plus that distance.
        Assert.True(Vector2.Distance(way, _stage.OnScreen(800, 450, 1) - from - new Vector2(626, 0)) < 0.1f);
        // The picture stops at the edge of its frame, even when the mouse moves on.
        from = _stage.OnScreen(700, 450);
        _stage.Game.Drag(from, from + new Vector2(1000, -900));
        // The view's upper left corner must meet that of the picture. The picture is 16 x 10 units
        // around (-20, 0), so its left edge is at -20 - 8 = -28 and its top at 5.
        var corner = Camera.ViewToWorld(new(0, 1));
        Assert.Equal((-28, 5), (MathF.Round(corner.X, 3), MathF.Round(corner.Y, 3)));
        Assert.Equal((0, 3), (_stage.Window.Stars, _stage.Window.Lives));
    }

    [Fact]
    public void A_short_slip_of_the_mouse_is_a_tap_on_a_whole_picture_and_a_drag_on_a_zoomed_one()
    {
        // The slip is about 18 pixels long and lasts two frames. The same movement finds the cup
        // on the whole picture but leaves the hat unfound on the zoomed one.
        Vector2 cup = _stage.OnScreen(300, 200), slip = new(15, 10);
        _stage.Game.Drag(cup, cup + slip, frames: 2);
        Assert.Equal((1, 3), (_stage.Window.Stars, _stage.Window.Lives));
        _stage.Game.TurnWheel(_stage.OnScreen(900, 600), new(0, 20));
        var hat = _stage.OnScreen(900, 600);
        _stage.Game.Drag(hat, hat + slip, frames: 2);
        Assert.Equal((1, 3), (_stage.Window.Stars, _stage.Window.Lives));
    }

    [Fact]
    public void A_finger_that_returns_from_outside_the_picture_goes_on_dragging_without_a_jump()
    {
        _stage.Game.TurnWheel(_stage.OnScreen(800, 450), new(0, 20));
        var from = _stage.OnScreen(800, 450);
        Touch(InputKind.Down, from);
        Touch(InputKind.Move, from + new Vector2(20, 0));
        var place = Camera.Node.Position;
        // This point is above the frames of the pictures. The return at a different place must
        // only set a new starting point, so the camera stays until the finger moves another 10
        // pixels.
        Touch(InputKind.Move, new(400, 790));
        Touch(InputKind.Move, from + new Vector2(-100, 50));
        Assert.Equal(place, Camera.Node.Position);
        Touch(InputKind.Move, from + new Vector2(-110, 50));
        Assert.True(Camera.Node.Position.X > place.X);
    }

    [Fact]
    public void Two_fingers_zoom_the_pictures_and_the_second_may_come_during_a_drag()
    {
        Vector2 one = _stage.OnScreen(600, 450), two = _stage.OnScreen(800, 450), apart = new(two.X - one.X, 0);
        _stage.Game.Push(InputKind.Down, one, 0);
        // Moving away and back starts a drag but leaves the finger where it began, so the
        // distances below still hold.
        _stage.Game.Push(InputKind.Move, one + new Vector2(0, 10), 0);
        _stage.Game.Push(InputKind.Move, one, 0);
        _stage.Game.Push(InputKind.Down, two, 1);
        Assert.Equal(5, Camera.Size);
        // The fingers are now 1.5 times as far apart, so the size falls from 5 to 5 / 1.5, about
        // 3.33. The layout point (700, 450) was midway between them and must stay there.
        _stage.Game.Push(InputKind.Move, two + apart / 2, 1);
        Assert.Equal(5 / 1.5f, Camera.Size, 0.001f);
        Assert.True(Vector2.Distance(_stage.OnScreen(700, 450), (one + two + apart / 2) / 2) < 0.5f);
        _stage.Game.Push(InputKind.Move, two + apart * 5, 1);
        Assert.Equal(2.5f, Camera.Size);
        // The remaining finger neither drags nor taps.
        var place = Camera.Node.Position;
        _stage.Game.Push(InputKind.Up, two + apart * 5, 1);
        _stage.Game.Push(InputKind.Move, one + new Vector2(50, 50), 0);
        _stage.Game.Push(InputKind.Up, one + new Vector2(50, 50), 0);
        Assert.Equal((place, 3), (Camera.Node.Position, _stage.Window.Lives));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void While_one_finger_drags_another_one_cannot_tap_either_picture(int panel)
    {
        // Neither difference is near (1400, 800). The last tap there does cost a heart, which
        // proves that the earlier one was ignored because of the drag and not because of its
        // place.
        Vector2 left = _stage.OnScreen(600, 450), right = _stage.OnScreen(1400, 800, panel);
        _stage.Game.Push(InputKind.Down, left, 0);
        _stage.Game.Push(InputKind.Move, left + new Vector2(40, 0), 0);
        _stage.Game.Push(InputKind.Down, right, 1);
        _stage.Game.Push(InputKind.Up, right, 1);
        Assert.Equal(3, _stage.Window.Lives);
        _stage.Game.Push(InputKind.Up, left + new Vector2(40, 0), 0);
        _stage.Game.TapAt(right);
        Assert.Equal(2, _stage.Window.Lives);
    }

    [Fact]
    public void Dragging_allocates_no_memory()
    {
        _stage.Game.TurnWheel(_stage.OnScreen(800, 450), new(0, 20));
        var from = _stage.OnScreen(800, 450);
        _stage.Game.Push(InputKind.Down, from);
        using var surface = SKSurface.Create(new SKImageInfo(1280, 800));
        // This timer counts the seconds for the analytics and allocates memory once a second.
        _stage.Timers.Stop(GameController.SecondsTimer);
        long before = 0;
        // The first 150 moves let caches fill and code compile. Only the last 50 are measured, and
        // only on this thread.
        for (int i = 0; i < 200; i++)
        {
            if (i == 150) before = GC.GetAllocatedBytesForCurrentThread();
            _stage.Game.Push(InputKind.Move, from + new Vector2(i % 30, i % 20));
            _stage.Game.App.Draw(surface.Canvas);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private void Touch(InputKind kind, Vector2 point)
    {
        _stage.Game.App.Input.Push(new InputEvent(kind, 0, point, IsFinger: true));
        _stage.Game.Step();
    }

    /// <summary>Returns the screen position of the keyboard's pointer on one of the pictures.</summary>
    private Vector2 PointerOn(string print) => _stage.Game.Find(print + "/Picture/Content/View/Pointer").ToScreen(Vector2.Zero);

    /// <summary>Moves the keyboard's pointer to a point on the screen.</summary>
    private void Steer(string print, Vector2 to)
    {
        // The sign of the way picks the key and also tells when to stop: the rest of the way times
        // the whole way is positive until the pointer reaches or passes the target. With no way to
        // go, the product is 0 at once. The target is a fixed screen point, so the pictures must
        // not scroll meanwhile.
        var way = to - PointerOn(print);
        Hold(way.X < 0 ? Key.Left : Key.Right, () => (to.X - PointerOn(print).X) * way.X <= 0);
        Hold(way.Y < 0 ? Key.Down : Key.Up, () => (to.Y - PointerOn(print).Y) * way.Y <= 0);
    }

    /// <summary>
    /// Keeps a key down while the game runs until the condition holds, with a limit of 5 seconds.
    /// The step after the release lets the game see it before the next key.
    /// </summary>
    private void Hold(Key key, Func<bool> until)
    {
        _stage.Game.App.Input.Push(new InputEvent(InputKind.KeyDown, Key: key));
        _stage.Game.StepUntil(until, most: 5);
        _stage.Game.App.Input.Push(new InputEvent(InputKind.KeyUp, Key: key));
        _stage.Game.Step();
    }

    /// <summary>
    /// Returns the texts of the visible zoom labels, such as "133%, 133%" for both pictures, or an
    /// empty string when none is visible. A chip without a Group counts as hidden.
    /// </summary>
    private string Shown() =>
        string.Join(", ", _stage.Window.Images.Node.AllBelow<Chip>().Where(c => c.Node.Get<Group>()?.Alpha > 0).Select(c => c.Node.GetBelow<Text>()?.Content));
}
