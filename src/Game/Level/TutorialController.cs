using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Game;

/// <summary>Explains the game in the first level without text: a hand taps, a mouse or two fingers zoom, and the hand taps again.</summary>
/// <remarks>The tutorial doesn't restrict the player. Every tap counts as in other levels.</remarks>
public sealed class TutorialController(
    TutorialSettings tutorialSettings,
    CameraController cameras,
    LevelHints hints,
    TwinsightAnalytics analytics,
    EventsCounter eventsCounter)
{
    // The next step of the tutorial.
    private enum ETutorialStep { One_Click, Two_Zoom, Three_FindObject, End }

    // How long the hole in the darkness takes to close on a difference.
    private const double HoleCloseSeconds = 0.5;
    private const float ZoomOutTime = 0.1f;

    // The names of the three steps in the statistics.
    private static readonly string[] Screens = ["tap_object", "hands_zoom", "selected_object"];

    private GameController? _game;
    private HintItem? _hint;
    private Node? _sign;
    private ETutorialStep _step;
    private int _screen;

    /// <summary>Starts or resumes the tutorial, if this is its level.</summary>
    public void Init(GameController gameController)
    {
        if (!tutorialSettings.IsTutorial(gameController.Actual)) return;
        _game = gameController;
        if (!IsFound(tutorialSettings.ImageOneStepName))
        {
            gameController.GameWindow.SetActiveHintButton(false, true);
            if (FirstLevelTransition.Current is { } transition) transition.RunWhenEnded(() => TutorialStepOne(gameController));
            else TutorialStepOne(gameController);
        }
        else if (!IsFound(tutorialSettings.ImageThreeStepName)) TutorialStepTwo(gameController);
    }

    /// <summary>Continues the tutorial after a tap on a difference, also on one found before.</summary>
    public void ImageClick()
    {
        if (_game == null) return;
        if (_step == ETutorialStep.Two_Zoom) TutorialStepTwo(_game);
        else if (_step == ETutorialStep.Three_FindObject) ImageZoomEnd();
        else if (_step == ETutorialStep.End) ZoomOut(_game);
    }

    /// <param name="count">The number of differences found, including the latest one.</param>
    public void RightClick(int count)
    {
        if (_game == null) return;
        ClearTutorialHint();
        if (count >= 2 && IsFound(tutorialSettings.ImageOneStepName) && IsFound(tutorialSettings.ImageThreeStepName))
            _game.GameWindow.SetActiveHintButton(true, false);
    }

    public void ImageZoomEnd()
    {
        if (_game == null) return;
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

    /// <summary>Reports to analytics that the player has left the level.</summary>
    public void Skip()
    {
        if (_game != null) analytics.SendGameTutorialAction(_sign == null ? "" : Screens[_screen], false, GameType.Twinsight);
    }

    private bool IsFound(string name) => _game?.ImageStatuses.GetValueOrDefault(name) == true;

    /// <summary>Shows a hand that taps the first difference, and darkens the rest of the screen.</summary>
    private void TutorialStepOne(GameController game)
    {
        _step = ETutorialStep.Two_Zoom;
        // The player may have left the level during the opening animation.
        if (game.GameWindow.GameImagesController.IsDestroyed || !ShowHint(game, tutorialSettings.ImageOneStepName, out var hint)) return;
        hint.Run(hints.DarkenAround(hint.Node.Position, game.GameWindow.GameImagesController));
        if (_sign != null)
        {
            _sign.Scale = Vector2.Zero;
            _sign.ScaleTo(1, 0.3).Ease(Easing.OutBack).After(HoleCloseSeconds);
        }
        ReportStep(0);
    }

    /// <summary>Shows how to zoom in on a small difference, with a mouse or two fingers.</summary>
    private void TutorialStepTwo(GameController game)
    {
        Remove();
        ZoomOut(game);
        var target = game.SceneImages.FirstOrDefault(image => image.Node.Name == tutorialSettings.ImageThreeStepName && !IsFound(image.Node.Name))
            ?? game.SceneImages.FirstOrDefault(image => image.Node.ActiveInTree && !IsFound(image.Node.Name));
        if (target == null) return;
        var place = DifferenceMiddle.Of(target);
        _sign = TutorialSigns.PutZoomSign(game.GameWindow.GameImagesController, place, Measures.IsPhone || App.Current.Input.IsUsingTouch, ImageZoomEnd);
        _step = ETutorialStep.Three_FindObject;
        ReportStep(1);
    }

    /// <summary>Moves the cameras to the small difference and shows a hand that taps it.</summary>
    private void TutorialStepThree(GameController game)
    {
        _step = ETutorialStep.End;
        if (!ShowHint(game, tutorialSettings.ImageThreeStepName, out var hint)) return;
        cameras.MoveToPosition(hint.Node.Position, tutorialSettings.StepThreeAnimationTime);
        ReportStep(2);
    }

    private void ZoomOut(GameController game)
    {
        cameras.ZoomOut(null, ZoomOutTime);
        game.GameWindow.GameImagesController.SetZoomPercents(1);
    }

    private void ReportStep(int screen)
    {
        _screen = screen;
        analytics.SendGameTutorialDisplay(Screens[screen], GameType.Twinsight);
    }

    /// <summary>Puts rings around the named difference, or around another one if it is found or missing, and a tapping hand on picture A.</summary>
    private bool ShowHint(GameController game, string name, [NotNullWhen(true)] out HintItem? hint)
    {
        hint = null;
        var hidden = game.SceneImages.Where(image => !IsFound(image.Node.Name));
        var target = hidden.FirstOrDefault(image => image.Node.Name == name) ?? hidden.FirstOrDefault();
        if (target == null) return false;
        _hint = hint = hints.CreateHintObject(DifferenceMiddle.Of(target));
        _sign = TutorialSigns.PutHand(game.GameWindow.GameImagesController, hint.Node.Position);
        SoundsManager.PlaySound(SoundType.GetTip);
        return true;
    }

    private void ClearTutorialHint()
    {
        if (_hint != null || _sign != null)
        {
            eventsCounter.IncrementSingle(Counters.TutorialActionCount, 1);
            analytics.SendGameTutorialAction(Screens[_screen], true, GameType.Twinsight);
        }
        Remove();
    }

    private void Remove()
    {
        _hint?.Node.Destroy();
        _sign?.Destroy();
        (_hint, _sign) = (null, null);
        hints.RemoveDarkness();
    }
}
