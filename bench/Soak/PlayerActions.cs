/*
 * Draws a random action for a simulated player by weight and carries it out on the headless game.
 * Choose only returns a delegate; the game changes when the caller runs it, and the text that
 * comes back tells what was done. Most actions look up the present targets through ClickTargets
 * and act through Input or directly on Game. Where a press finds no target it falls back to Play,
 * which turns to the main button when no difference is left. Network, video and clock actions
 * leave a state behind that lasts beyond the action.
 */
using Twinsight.Game;
using Twinsight.Game.Pictavo;

namespace Twinsight.Bench.Soak;

/// <summary>All actions of a random player, with their probabilities. Each action returns a description of what was done.</summary>
internal sealed class PlayerActions
{
    /// <summary>
    /// One in this many choices, while there is something to press, looks for an end to watch.
    /// </summary>
    private const int StepsToLastMoments = 15;

    private static readonly Key[] Keys = Enum.GetValues<Key>();

    private readonly GameStage _stage;
    private readonly Random _random;
    /// <summary>
    /// Weights are relative, not percentages; Choose adds them up on each call.
    /// </summary>
    private readonly (int Weight, Func<string> Do)[] _all, _disturbances;

    public PlayerActions(GameStage stage, Random random, Habits habits)
    {
        (_stage, _random, Disk, Habits, Input) = (stage, random, new FullDisk(stage), habits, new PlayerInput(stage));
        // Read only once, so setting Habits later changes skill and patience but not these
        // weights. With 0, the entries weighted by it alone can't be drawn.
        int restless = habits.Restlessness;
        // The weights add up to 147 + 7 * restless. With a restlessness of 1, Play has 80 of 154,
        // about half of all choices.
        _all =
        [
            (20, Press), (80, Play), (6, AskForHint), (4, Wait), (4, PressTwo), (4, Hold), (4, Drag), (3, TapAnywhere), (2, Pinch), (3, TurnWheel), (6, Escape),
            (2 * restless, Type), (restless, Resize), (restless, LeaveWindow), (restless, ToggleNetwork), (restless, ToggleSlowNetwork),
            (restless, ToggleVideos),
            (3, FollowLink), (1, SetClock), (6, OpenOtherLevel), (1, Disk.Fill),
        ];
        // These need no target on the screen; FollowLink presses one only if it finds it. The
        // weights add up to 26 + 3 * restless, so even a calm player sometimes does more than
        // wait.
        _disturbances =
        [
            (20, WaitABit), (restless, TapAnywhere), (restless, Escape), (restless, Type), (1, Drag), (1, Resize), (1, LeaveWindow), (1, ToggleNetwork),
            (1, ToggleSlowNetwork), (1, FollowLink),
        ];
    }

    public Habits Habits { get; set; }

    /// <summary>
    /// The actions read this on each call, so another input device takes effect at once, without
    /// new tables.
    /// </summary>
    public PlayerInput Input { get; set; }

    public FullDisk Disk { get; }

    /// <summary>
    /// Asked from the stage each time, so that the actions follow the game it holds now.
    /// </summary>
    private Headless Game => _stage.Game;

    /// <summary>
    /// The repeated link comes up twice as often as the others, 2 times in 6.
    /// </summary>
    public static string ChooseLink(Random random) => random.Any(
        "twinsight://liveops", "twinsight://liveops", "twinsight://liveops?eventtype=themed", "twinsight://nowhere", "twinsight://?", "other://x/y");

    /// <param name="isBusy">Whether there is nothing to press now, for example while a level loads.</param>
    public Func<string> Choose(bool isBusy)
    {
        // An end is looked up only after the one-in-15 draw succeeds. If there is none, or it is
        // as far off as the player's patience or further, an ordinary action is drawn below.
        if (!isBusy && _random.Next(StepsToLastMoments) == 0 && EndTimes.Find(withBanner: _random.Next(10) == 0) is { } left && left < Habits.Patience)
            return () => WatchEnd(left);
        var deeds = isBusy ? _disturbances : _all;
        int choice = _random.Next(deeds.Sum(static deed => deed.Weight));
        // Subtracts weights until the number falls below zero. With 20, 80, 6 and a choice of 25,
        // Press leaves 5 and Play leaves -75, so Play is taken. The choice is less than the sum,
        // so some entry always matches.
        return deeds.First(deed => (choice -= deed.Weight) < 0).Do;
    }

    public string Press()
    {
        if (ClickTargets.Find() is not { Count: > 0 } targets) return Play();
        var target = _random.Any(targets);
        return Input is KeyboardInput keys && _random.Next(3) == 0 ? keys.PressAndReturn(target) : Input.Press(target);
    }

    /// <summary>Presses the hint button if there is one, or else plays on.</summary>
    public string AskForHint() => ClickTargets.Find("Hint") is { } lamp ? Input.Press(lamp) : Play();

    /// <summary>Presses two buttons in the same frame, or one button twice, like an impatient player.</summary>
    private string PressTwo()
    {
        if (ClickTargets.Find() is not { Count: > 0 } targets) return Play();
        ClickTarget one = _random.Any(targets), other = _random.Any(targets);
        // Read before the presses, because these may remove the nodes.
        string paths = $"{one.Node.Path} and {other.Node.Path}";
        foreach (var target in (ReadOnlySpan<ClickTarget>)[one, other])
        {
            // Pushed without a step in between, so that both presses wait for the single Step
            // below. Game.TapAt would not make that plain.
            Game.App.Input.Push(new InputEvent(InputKind.Down, Position: target.Point));
            Game.App.Input.Push(new InputEvent(InputKind.Up, Position: target.Point));
        }
        Game.Step();
        return $"presses {paths} at once";
    }

    /// <summary>Opens a premium level, or a level that was already won.</summary>
    private string OpenOtherLevel() => MenuLevels.Take(_random.Next(2) == 0 ? MenuLevels.FindUnlockedPremium() : MenuLevels.FindWon(), Game, _random, Input)
        ?? "finds no such level in this menu";

    /// <summary>Tries to find a difference or place a piece; outside a level, continues to the next one.</summary>
    public string Play()
    {
        // A failed draw doesn't end the attempt: the code goes on to the differences, where skill
        // is drawn anew.
        if (ClickTargets.FindPiece() is { } piece && _random.Happens(Habits.Skill)) return Place(piece);
        int left = ClickTargets.CountDifferences();
        if (left == 0) return PressMainButton();
        if (!_random.Happens(Habits.Skill))
        {
            _stage.TapNothing();
            return "taps where there is no difference";
        }
        Input.TapDifference(_random.Next(left));
        return $"finds one of {left} differences";
    }

    /// <summary>Usually presses the screen's main button, or scrolls the library if none is visible.</summary>
    private string PressMainButton()
    {
        // Now and then presses something else, so that a main button that leads nowhere can't hold
        // the player for good.
        if (_random.Next(3) == 0) return Press();
        if (ClickTargets.FindMain() is { } main) return Input.Press(main) + " to go on";
        if (!ClickTargets.IsMenuOnTop) return Press();
        // From -3 to 8 notches, 2.5 on average, so repeated scrolling drifts in one direction
        // through the library instead of staying around one place.
        Input.Scroll(Game.App.Screen.Size / 2, new Vector2(0, _random.Next(-3, 9)));
        return "looks for the next level";
    }

    /// <summary>Takes a piece from the deck and puts it in its place in the picture.</summary>
    private string Place(DraggablePiece piece)
    {
        if (Game.App.Find<GameView>() is not { } table || Game.App.Find<ScrollView>() is not { } deck) return PressMainButton();
        Input.Place(piece, table, deck);
        return $"brings piece {piece.Id} to its place";
    }

    private string WaitABit()
    {
        Game.StepSeconds(0.3);
        return "waits, since there is nothing to press";
    }

    /// <summary>Holds a button down for up to two seconds while pressing another one.</summary>
    private string Hold()
    {
        if (ClickTargets.Find() is not { Count: > 0 } targets) return Play();
        ClickTarget one = _random.Any(targets), other = _random.Any(targets);
        string paths = $"{one.Node.Path} and meanwhile presses {other.Node.Path}";
        // Down and Up must name the same finger, or the button would stay held.
        int finger = _random.Next(2);
        Game.Push(InputKind.Down, one.Point, finger);
        Game.TapAt(other.Point);
        Game.StepSeconds(_random.NextDouble() * 2);
        Game.Push(InputKind.Up, one.Point, finger);
        return $"holds {paths}";
    }

    private string Wait()
    {
        double seconds = _random.Next(1, 15);
        Game.StepSeconds(seconds);
        return $"waits for {seconds} s";
    }

    private string TapAnywhere()
    {
        var point = GetRandomPoint();
        Game.TapAt(point);
        return $"taps at {point:0}";
    }

    private string Drag()
    {
        Vector2 from = GetRandomPoint(), to = GetRandomPoint();
        Game.Drag(from, to, _random.Next(1, 12));
        return $"drags from {from:0} to {to:0}";
    }

    private string Pinch()
    {
        Vector2 one = GetRandomPoint(), other = GetRandomPoint();
        Game.Push(InputKind.Down, one);
        Game.Push(InputKind.Down, other, 1);
        for (int i = 0; i < 5; i++) Game.Push(InputKind.Move, one = Vector2.Lerp(one, GetRandomPoint(), 0.2f), i % 2);
        // Both fingers must end here, or a touch would last into the next action. One time in four
        // the second is cancelled instead of lifted.
        Game.Push(_random.Next(4) == 0 ? InputKind.Cancel : InputKind.Up, one, 1);
        Game.Push(InputKind.Up, other);
        return "uses two fingers";
    }

    private string TurnWheel()
    {
        var (point, notches) = (GetRandomPoint(), new Vector2(_random.Next(-1, 2), _random.Next(-8, 9)));
        Game.TurnWheel(point, notches);
        return $"turns the wheel by {notches} at {point:0}";
    }

    public string Escape()
    {
        Game.Type(Key.Escape);
        return "presses Escape";
    }

    private string Type()
    {
        // The array fixes the keys. Without it, the description would enumerate the query again
        // and name newly drawn keys.
        var keys = Enumerable.Range(0, _random.Next(1, 5)).Select(_ => _random.Any(Keys)).ToArray();
        foreach (var key in keys) Game.Type(key, shift: _random.Next(5) == 0);
        return $"presses {string.Join(", ", keys)}";
    }

    private string Resize()
    {
        var size = RandomComputer.ChooseSize(_stage, _random);
        Game.App.Screen.Resize(size, _random.Next(1, 3));
        return $"makes the window {size.X:0} x {size.Y:0}";
    }

    private string LeaveWindow()
    {
        // The exponent is even between 0 and 4, so absences run from 1 s to nearly 10,000 s, and
        // half are shorter than 100 s.
        double seconds = Math.Pow(10, _random.NextDouble() * 4);
        Game.StayInBackground(seconds);
        return $"leaves the window for {seconds:0} s";
    }

    /// <summary>Leaves the window until shortly before the event, tournament or day on the screen ends, and watches the end.</summary>
    private string WatchEnd(double left)
    {
        // The end of a tournament looks different while the leaderboard is open.
        if (_random.Next(2) == 0 && ClickTargets.Find("Segment 1") is { } tab) Input.Press(tab);
        // With 600 s left, the player is away for 595 s and then watches for 10 s, across the end.
        // With less than 5 s left, the absence is cut to 0.
        Game.StayInBackground(Math.Max(0, left - 5));
        Game.StepSeconds(10);
        return $"comes back just before the end, {left:0} s later, and stays";
    }

    public string ReturnToWindow()
    {
        Game.App.SetFocus(true);
        return "comes back to the window";
    }

    public string ToggleNetwork()
    {
        // The server's state decides, not a field here, so this also ends a failure that was set
        // elsewhere.
        bool isCut = _stage.Server.Failure == null;
        _stage.Server.Failure = isCut ? new HttpRequestException("There is no network.") : null;
        // Changed together with the failure, so that the reachability the game sees agrees with
        // what its requests meet.
        Game.App.Http.ReachabilityOverride = isCut ? Reachability.None : null;
        return isCut ? "loses the network" : "has the network again";
    }

    public string ToggleSlowNetwork()
    {
        bool isSlow = _stage.Server.IsSlow = !_stage.Server.IsSlow;
        // Slowness is already off here. The count is read again after each answer, so requests
        // that join the queue meanwhile are answered too.
        if (!isSlow)
            while (_stage.Server.WaitingCount > 0) _stage.Server.AnswerNext();
        return isSlow ? "gets no answers any more" : "gets all answers";
    }

    private string ToggleVideos()
    {
        if (ProjectContext.GetInstance<AdvertiseManager>() is not { } ads) return Press();
        ads.IsRewardedEnable = !ads.IsRewardedEnable;
        return ads.IsRewardedEnable ? "can watch videos again" : "can watch no videos";
    }

    /// <summary>Opens a link to the game once or twice, sometimes right after a press.</summary>
    private string FollowLink()
    {
        string pressed = _random.Next(2) == 0 && ClickTargets.Find() is { Count: > 0 } targets ? Input.Press(_random.Any(targets)) + " and " : "";
        string link = ChooseLink(_random);
        int times = _random.Next(1, 3);
        for (int i = 0; i < times; i++)
        {
            Game.App.Device.OpenLink(link);
            // Waits 0 to 29 frames, so a second link may arrive while the first is still being
            // handled.
            Game.Step(_random.Next(30));
        }
        return $"{pressed}follows {link}{(times > 1 ? " twice" : "")}";
    }

    private string SetClock()
    {
        var by = TimeSpan.FromMinutes(_random.Next(-3000, 3000));
        // Adds up to 50 hours either way to earlier shifts, and stays until something resets it.
        // PlayerClock.Ahead includes it.
        Game.TimeShift += by;
        return $"sets the clock by {by}";
    }

    private Vector2 GetRandomPoint() => new Vector2(_random.NextSingle(), _random.NextSingle()) * Game.App.Screen.Size;
}
