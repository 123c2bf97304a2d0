using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Game;

/// <summary>Shows in the first level how the game is played, without a word: a hand taps, a mouse zooms, a hand taps again.</summary>
/// <remarks>It only watches: whatever the player finds counts as in every other level. While something is shown, a miss costs nothing.</remarks>
public sealed class TutorialController(
    TutorialSettings tutorialSettings,
    CameraController cameraController,
    HintDarkScreen hintDarkScreen,
    LevelHints hints,
    TwinsightAnalytics analytics,
    EventsCounter eventsCounter)
{
    // What comes next.
    private enum ETutorialStep { One_Click, Two_Zoom, Three_FindObject, End }

    // How long a new player sees nothing but the two pictures, and how long the light takes to close on a difference.
    private const double LookSeconds = 1.2, LightSeconds = 0.5;
    private const string ZoomShownKey = "tutorial_zoom_shown";

    // The names of the three steps in the statistics.
    private static readonly string[] Screens = ["tap_object", "hands_zoom", "selected_object"];

    private GameController? _game;
    private HintItem? _hint;
    private Node? _sign;
    private Tween? _look;
    private ETutorialStep _step;
    private int _screen;

    /// <summary>The level can be played; only the first one is watched.</summary>
    public void Init(GameController gameController)
    {
        if (!tutorialSettings.IsTutorial(gameController.Actual)) return;
        _game = gameController;
        if (!IsFound(tutorialSettings.ImageOneStepName))
        {
            gameController.GameWindow.SetActiveHintButton(false, true);
            if (Opening.Current is { } opening) opening.WhenSeen(() => Look(gameController));
            else TutorialStepOne(gameController);
        }
        else if (!IsFound(tutorialSettings.ImageThreeStepName) && !DevicePrefsExtensions.GetBool(ZoomShownKey)) TutorialStepTwo(gameController);
    }

    /// <summary>A tap has hit something, found before or not.</summary>
    public void ImageClick()
    {
        if (_game == null) return;
        if (_step == ETutorialStep.Two_Zoom) TutorialStepTwo(_game);
        else if (_step == ETutorialStep.Three_FindObject) ImageZoomEnd();
    }

    /// <summary>A tap has hit nothing; true when the player was being taught, and does not pay for it.</summary>
    public bool MissClick()
    {
        if (_game == null) return false;
        // Whoever taps has looked enough.
        if (_look is { IsActive: true } look)
        {
            look.Complete();
            return true;
        }
        if (_sign == null) return false;
        // Whoever taps at the mouse has seen it, and is led on.
        if (_step == ETutorialStep.Three_FindObject) ImageZoomEnd();
        return true;
    }

    /// <summary>The player was given a hint, which stands alone.</summary>
    public void GiveWay()
    {
        if (_game != null) ClearTutorialHint();
    }

    /// <param name="count">How many differences are found, with the one that was found just now.</param>
    public void RightClick(int count)
    {
        if (_game == null) return;
        ClearTutorialHint();
        // Whoever has been shown everything, and goes on with something else, needs nothing more to be shown.
        if (_step == ETutorialStep.End || count >= 2 && IsFound(tutorialSettings.ImageOneStepName) && IsFound(tutorialSettings.ImageThreeStepName))
            _game.GameWindow.SetActiveHintButton(true, false);
    }

    public void ImageZoomEnd()
    {
        if (_game == null || hints.IsShown) return;
        if (IsFound(tutorialSettings.ImageThreeStepName)) ClearTutorialHint();
        else if (_step == ETutorialStep.Three_FindObject)
        {
            ClearTutorialHint();
            TutorialStepThree(_game);
        }
    }

    public void WinAction()
    {
        if (_game != null) analytics.SendGameTutorialFinish(GameType.Twinsight);
    }

    /// <summary>The player leaves the level.</summary>
    public void Skip()
    {
        if (_game != null) analytics.SendGameTutorialAction(_sign == null ? "" : Screens[_screen], false, GameType.Twinsight);
    }

    private bool IsFound(string name) => _game?.ImageStatuses.GetValueOrDefault(name) == true;

    /// <summary>Two pictures and nothing else, for a moment.</summary>
    private void Look(GameController game)
    {
        _step = ETutorialStep.Two_Zoom;
        Drawings.Prepare("hand");
        if (!game.GameWindow.GameImagesController.IsDead && !IsFound(tutorialSettings.ImageOneStepName))
            _look = Tween.Call(LookSeconds, () => TutorialStepOne(game), game.GameWindow.GameImagesController);
    }

    /// <summary>A hand taps at the first difference, and all else is dark.</summary>
    private void TutorialStepOne(GameController game)
    {
        _step = ETutorialStep.Two_Zoom;
        DevicePrefsExtensions.SetBool(ZoomShownKey, false);
        if (!PutHint(game, tutorialSettings.ImageOneStepName, 0, out var hint)) return;
        hint.Run(hints.Darken(hint.Node.Position, HintDarkScreen.MostHoleSize, game.GameWindow.GameImagesController));
        if (_sign != null)
        {
            _sign.Scale = Vector2.Zero;
            _sign.ScaleTo(1, 0.3).Ease(Easing.OutBack).After(LightSeconds);
        }
        Begin(0);
    }

    /// <summary>A mouse or two fingers enlarge a place where something small is. Whoever has enlarged the pictures before knows how.</summary>
    private void TutorialStepTwo(GameController game)
    {
        Remove();
        if (!cameraController.IsWhole)
        {
            DevicePrefsExtensions.SetBool(ZoomShownKey, true);
            _step = ETutorialStep.Three_FindObject;
            ImageZoomEnd();
            return;
        }
        var target = game.SceneImages.FirstOrDefault(image => image.Node.Name == tutorialSettings.ImageThreeStepName && !IsFound(image.Node.Name))
            ?? game.SceneImages.FirstOrDefault(image => image.Node.ActiveInTree && !IsFound(image.Node.Name));
        if (target == null) return;
        var place = DifferenceMiddle.Of(target);
        _sign = TutorialSigns.PutZoom(game.GameWindow.GameImagesController, place, Measures.IsPhone || App.Current.Input.IsByFinger, ImageZoomEnd);
        cameraController.MoveToPosition(place, 0);
        _step = ETutorialStep.Three_FindObject;
        Begin(1);
    }

    /// <summary>The pictures glide to something small, at which a hand taps.</summary>
    private void TutorialStepThree(GameController game)
    {
        _step = ETutorialStep.End;
        if (PutHint(game, tutorialSettings.ImageThreeStepName, tutorialSettings.StepThreeAnimationTime, out _)) Begin(2);
    }

    private void Begin(int screen)
    {
        _screen = screen;
        analytics.SendGameTutorialDisplay(Screens[screen], GameType.Twinsight);
    }

    /// <summary>Rings a difference on both pictures, with a hand on the first; another one when there is none of that name.</summary>
    /// <param name="seconds">In which the pictures go there, if it is out of sight.</param>
    private bool PutHint(GameController game, string name, float seconds, [NotNullWhen(true)] out HintItem? hint)
    {
        hint = null;
        var target = game.SceneImages.FirstOrDefault(image => image.Node.Name == name)
            ?? game.SceneImages.FirstOrDefault(image => !IsFound(image.Node.Name));
        if (target == null) return false;
        _hint = hint = hints.CreateHintObject(DifferenceMiddle.Of(target));
        _sign = TutorialSigns.PutHand(game.GameWindow.GameImagesController, hint.Node.Position);
        cameraController.MoveToPosition(hint.Node.Position, seconds);
        SoundsManager.PlaySound(SoundType.GetTip);
        return true;
    }

    private void ClearTutorialHint()
    {
        if (_hint != null || _sign != null)
        {
            eventsCounter.IncrementSingle(Counters.TutorialActionCount, 1);
            analytics.SendGameTutorialAction(Screens[_screen], true, GameType.Twinsight);
            if (_screen == 1) DevicePrefsExtensions.SetBool(ZoomShownKey, true);
        }
        Remove();
    }

    private void Remove()
    {
        _look?.Stop();
        _hint?.Node.Destroy();
        _sign?.Destroy();
        (_hint, _sign) = (null, null);
        cameraController.LetGo();
        hintDarkScreen.Lift();
    }
}
