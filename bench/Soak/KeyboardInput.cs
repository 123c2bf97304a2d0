using Twinsight.Framework.UI.Elements;
using Twinsight.Game;
using Twinsight.Game.Pictavo;

namespace Twinsight.Bench.Soak;

/// <summary>
/// Plays with the keyboard. Checks that keys reach all controls, that the focused one is visible, and that it has the focus again after a popup.
/// </summary>
internal sealed class KeyboardInput(GameStage stage, Random random) : PlayerInput(stage)
{
    private const int MaxArrows = 12, MaxSteers = 60, MaxChoices = 40;

    // The seconds until a focused control must be visible. After opening a screen it may take longer, because the calendar first celebrates a finished month.
    private const double MaxUnseen = 2, MaxCelebrated = 8;

    // How to search for a control with Tab: the key to press first, whether to go backwards, and the most steps. Home and End help to leave a long list.
    private static readonly (Key Start, bool Back, int Most)[] Walks =
        [(Key.None, false, 12), (Key.None, true, 24), (Key.Home, true, 7), (Key.None, false, 14), (Key.End, false, 12)];

    /// <summary>The share of presses for which the player uses the mouse, from 0 to 1.</summary>
    public double MouseShare { get; init; }

    /// <summary>The control with the visible focus ring; null if there is none.</summary>
    private Control? FocusedControl => Game.App.Input.Focus is { IsVisible: true, Control: { IsActive: true } control } ? control : null;

    // Describes the current screen and what covers it.
    private string ScreenDescription => $"'{Stage.Screen} {ClickTargets.EventScreen} {(ClickTargets.IsGameCovered ? "covered" : "")}'";

    public override string Press(ClickTarget target)
    {
        if (random.NextDouble() < MouseShare) return base.Press(target);
        string path = target.Node.Path;
        if (Find(target) is not { } wanted)
        {
            // Controls that only the mouse can reach do the same as one of these keys.
            var key = random.Next(3) == 0 ? Key.Enter : Key.Escape;
            Game.Type(key);
            return $"presses {key} in place of {path}";
        }
        int keys = MoveFocusTo(wanted);
        if (FocusedControl != wanted) return $"does not reach {path}";
        Tap(random.Next(2) == 0 ? Key.Enter : Key.Space);
        return $"presses {path} with {keys + 1} keys";
    }

    /// <summary>Presses a control and goes back. After a popup, the control must have the focus again.</summary>
    public string PressAndReturn(ClickTarget target)
    {
        if (Find(target) is not { TakesArrows: false } wanted) return Press(target);
        string path = wanted.Node.Path;
        MoveFocusTo(wanted);
        if (FocusedControl != wanted) return $"does not reach {path}";
        string before = ScreenDescription;
        Tap(Key.Enter);
        Game.StepSeconds(1.5);
        // Wait until the new screen shows the focus. It may also be a level.
        for (double waited = 0; ScreenDescription != before && !IsFocusVisible(); waited += 0.1)
        {
            if (waited > MaxCelebrated) throw new FaultException($"{path} has opened {ScreenDescription}, but the focus is on '{FocusedControl?.Node.Path}', which is not visible.");
            Game.StepSeconds(0.1);
        }
        string there = ScreenDescription;
        // Only a popup gives the focus back; a new page sets its own.
        bool isPopup = there != before && wanted.IsAlive() && wanted.IsActive;
        for (int i = 0; i < 3 && ScreenDescription != before; i++)
        {
            Game.Type(Key.Escape);
            Game.StepSeconds(1.5);
        }
        if (isPopup && ScreenDescription == before && FocusedControl != wanted && IsFree(wanted))
            throw new FaultException($"After {there}, which {path} has opened, the focus is on '{FocusedControl?.Node.Path}'.");
        return $"opens {there} with {path}, and goes back";
    }

    /// <summary>Goes through the menu with keys until a control is found.</summary>
    public string SearchMenu(Func<List<ClickTarget>, ClickTarget?> find)
    {
        // The tab of the main menu scrolls back to the next level.
        if (ClickTargets.Find(nameof(TabBarButtonType.Main)) is { } home)
        {
            Press(home);
            Game.StepSeconds(1);
            if (find(ClickTargets.Find()) != null) return "goes back to the next level";
        }
        return $"looks around with {MoveWithTab(control => control != null && find([new ClickTarget(control.Node, default)]) != null)} keys";
    }

    public override void Scroll(Vector2 place, Vector2 notches)
    {
        if (notches.X != 0) PressAndCheckFocus(notches.X < 0 ? Key.Right : Key.Left);
        for (int i = 0; i < Math.Abs(notches.Y); i += 4) PressAndCheckFocus(notches.Y > 0 ? Key.PageUp : Key.PageDown);
    }

    public override void TapDifference(int index)
    {
        var level = Stage.Get<GameController>();
        var wanted = level.SceneImages.Where(image => image.Node.ActiveInTree && !level.ImageStatuses[image.Node.Name]).ElementAt(index);
        var picture = level.GameWindow.GameImagesController.Prints[random.Next(2)].Node.AllBelow<CameraView>()[0].Node;
        if (picture.Get<Control>() is { } control) MoveFocusTo(control);
        double frame = Game.FrameSeconds;
        // With fewer than 30 frames a second, the pointer can't be moved precisely.
        Game.FrameSeconds = Math.Min(frame, 1.0 / 30);
        Game.Step();
        var pointer = picture.Find("Pointer");
        // The level's time may run out meanwhile.
        for (int i = 0; i < MaxSteers && pointer != null && FocusedControl?.Node == picture; i++)
        {
            var way = Stage.Get<CameraController>().GetCameraByIndex(0).WorldToView(wanted.Node.Position) - pointer.AnchorMin;
            way.Y *= picture.Height / picture.Width;
            if (Math.Max(Math.Abs(way.X), Math.Abs(way.Y)) < 0.012f) break;
            Hold(ArrowTo(way, isLong: true), Math.Max(Math.Abs(way.X), Math.Abs(way.Y)));
        }
        Game.FrameSeconds = frame;
        Tap(Key.Enter);
        Game.StepSeconds(0.5);
    }

    public override void Place(DraggablePiece piece, GameView table, ScrollView deck)
    {
        if (deck.Node.Get<DeckKeys>() is not { } keys) throw new FaultException("The deck has no keys.");
        MoveFocusTo(keys);
        if (Game.App.Find<DeckInputController>() is { HeldPiece: not null })
        {
            // Another piece is already held, and has to fly back to the deck first.
            Tap(Key.Enter);
            Game.StepSeconds(1);
        }
        bool isRight = random.Next(2) == 0;
        for (int i = 0; deck.Find(Middle(keys)) is var before && before != piece; i++)
        {
            if (FocusedControl != keys) return;
            if (i > MaxChoices) throw new FaultException($"The keys don't lead to piece {piece.Id}.");
            Game.Type(isRight ? Key.Right : Key.Left);
            Game.StepSeconds(0.4);
            var now = deck.Find(Middle(keys));
            // The deck's end is reached, so search in the other direction.
            if (now == before) isRight = !isRight;
            else if (now != null && before != null && now.Node.ToScreen(default).X > before.Node.ToScreen(default).X != isRight)
                throw new FaultException($"In the deck, the {(isRight ? "right" : "left")} arrow moves in the other direction.");
        }
        Tap(Key.Enter);
        for (int i = 0; Vector2.Distance(Middle(keys), table.ToScreen(piece.OriginalPiece.Node.Position)) > 2; i++)
        {
            if (piece.State != PieceState.Held) return;
            if (i > MaxChoices) throw new FaultException($"The keys don't lead to the outline of piece {piece.Id}.");
            Game.Type(Key.Tab);
        }
        // After an ad the game takes no keys for a moment.
        for (double waited = 0; !Game.App.Input.Enabled && waited < MaxUnseen; waited += 0.1) Game.StepSeconds(0.1);
        Tap(Key.Enter);
        // A popup may have opened over the picture, such as an errand for a hint that was asked for before.
        if (piece.State != PieceState.Matched && !ClickTargets.IsGameCovered) throw new FaultException($"Enter does not put piece {piece.Id} into its outline; it is {piece.State}.");
    }

    /// <summary>Returns the control that belongs to a place on the screen; null if only the mouse needs it.</summary>
    private static Control? Find(ClickTarget target) =>
        (target.Node.Get<Control>() ?? target.Node.Get<MenuBanner>()?.Button.Button) is { IsPointerOnly: false, IsInteractable: true } control ? control : null;

    /// <summary>Whether the mouse could press the control now.</summary>
    private static bool IsFree(Control control) => ClickTargets.Find().Exists(target => Find(target) == control);

    private static Vector2 Middle(Control control) => control.Target is { } target ? target.Node.ToScreen(target.Node.Rect.Middle) : default;

    private static Key ArrowTo(Vector2 way, bool isLong)
    {
        var (x, y) = (Math.Abs(way.X), Math.Abs(way.Y));
        // A target in the same row or column is only reached with the arrows along that line.
        return x > y == (isLong || Math.Min(x, y) < 0.001f) ? way.X < 0 ? Key.Left : Key.Right : way.Y < 0 ? Key.Down : Key.Up;
    }

    /// <summary>Moves the focus to a control, first with the arrows and then with Tab.</summary>
    /// <returns>The number of keys pressed.</returns>
    private int MoveFocusTo(Control wanted)
    {
        string path = wanted.Node.Path;
        int keys = 0;
        // While a piece is held, keys only move between the outlines. An earlier click may have taken one, so put it back.
        if (Game.App.Find<DeckInputController>() is { HeldPiece: not null }) Game.Type(Key.Escape);
        for (int tries = 0; tries < 4 && !IsThere(FocusedControl); tries++)
        {
            // If the arrows lead no closer, try again from the next control.
            for (int i = 0; i < tries && !IsThere(FocusedControl); i++, keys++) PressAndCheckFocus(Key.Tab);
            keys += MoveWithArrows(wanted, isLongFirst: tries % 2 == 0);
        }
        keys += MoveWithTab(IsThere);
        // A popup may cover the control, and the cells of a long list show other items after scrolling. Anything else is an error.
        if (!IsThere(FocusedControl) && IsFree(wanted) && wanted.Node.GetAbove<RecyclingList>() == null)
            throw new FaultException($"The keys don't reach {path}; the focus is on '{FocusedControl?.Node.Path}'.");
        return keys;

        bool IsThere(Control? marked) => marked == wanted || !wanted.IsAlive();
    }

    /// <summary>Presses arrows as long as they bring the focus closer to a control. Returns the number of keys pressed.</summary>
    /// <param name="isLongFirst">Whether to start in the direction with the longer distance.</param>
    private int MoveWithArrows(Control wanted, bool isLongFirst)
    {
        int keys = 0;
        float least = float.MaxValue;
        for (int vain = 0; vain < 2 && keys < MaxArrows && FocusedControl is { TakesArrows: false } marked && marked != wanted && wanted.IsAlive(); keys++)
        {
            PressAndCheckFocus(ArrowTo(Middle(wanted) - Middle(marked), isLong: vain == 0 == isLongFirst));
            if (FocusedControl == null || !wanted.IsAlive()) break;
            float left = Vector2.Distance(Middle(wanted), Middle(FocusedControl));
            vain = left < least ? 0 : vain + 1;
            least = Math.Min(least, left);
        }
        return keys;
    }

    /// <summary>Presses Tab until the wanted control has the focus, or until all have had it. Returns the number of keys pressed.</summary>
    private int MoveWithTab(Func<Control?, bool> isWanted)
    {
        string from = Stage.Screen;
        int keys = 0;
        foreach (var (start, back, most) in Walks)
        {
            if (start != Key.None && !isWanted(FocusedControl)) PressAndCheckFocus(start);
            // Another screen may open by itself.
            for (int i = 0; i < most && !isWanted(FocusedControl) && Stage.Screen == from; i++, keys++) PressAndCheckFocus(Key.Tab, back);
        }
        return keys;
    }

    /// <exception cref="FaultException">The focused control is not visible.</exception>
    private void PressAndCheckFocus(Key key, bool shift = false)
    {
        Game.Type(key, shift);
        for (double waited = 0; !IsFocusVisible(); waited += 0.1)
        {
            if (waited > 2 * MaxUnseen) throw new FaultException($"After {key} on {ScreenDescription}, the focus is on '{FocusedControl?.Node.Path}', which is not visible.");
            Game.StepSeconds(0.1);
            // A popup may have opened, or a list may be scrolling by itself. Another key makes the focused control visible again.
            if (waited < MaxUnseen && waited + 0.1 >= MaxUnseen) Game.Type(Key.Tab);
        }
    }

    private bool IsFocusVisible()
    {
        if (FocusedControl is not { } marked || !Game.App.Input.Enabled) return true;
        var rect = marked.Node.Rect;
        // Test several points, because a sign may cover the middle, or only an edge may be in view.
        foreach (var part in (ReadOnlySpan<Vector2>)[new(0.5f), new(0.25f), new(0.75f), new(0.25f, 0.75f), new(0.75f, 0.25f), new(0.1f, 0.5f), new(0.9f, 0.5f)])
            if (Game.App.Input.NodeAt(marked.Node.ToScreen(rect.Min + part * rect.Size))?.IsWithin(marked.Node) == true) return true;
        return false;
    }

    /// <summary>Presses a key, usually long enough for the keyboard to repeat it.</summary>
    private void Tap(Key key)
    {
        for (int i = random.Next(4); i >= 0; i--)
        {
            Game.App.Input.Push(new InputEvent(InputKind.KeyDown, Key: key));
            Game.Step(2);
        }
        Game.App.Input.Push(new InputEvent(InputKind.KeyUp, Key: key));
        Game.Step();
    }

    /// <summary>Holds an arrow key until the pointer has moved by about the given share of the picture's width. The pointer accelerates.</summary>
    private void Hold(Key key, float way)
    {
        Game.App.Input.Push(new InputEvent(InputKind.KeyDown, Key: key));
        Game.Step();
        float frame = (float)Game.FrameSeconds, step = 0.05f * frame;
        for (float gone = 0.01f; gone + step / 2 < way; gone += step, step = Math.Min(step + 0.8f * frame * frame, 0.8f * frame)) Game.Step();
        Game.App.Input.Push(new InputEvent(InputKind.KeyUp, Key: key));
        Game.Step();
    }
}
