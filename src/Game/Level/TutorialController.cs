namespace Twinsight.Game;

/// <summary>Shows in the first level how the game is played: with a hand, a mouse and no words.</summary>
public sealed class TutorialController(
    TutorialSettings tutorialSettings,
    GeneratorSettings generatorSettings,
    CameraController cameraController,
    HintDarkScreen hintDarkScreen,
    TwinsightAnalytics analytics,
    EventsCounter eventsCounter,
    LevelProgressProvider levelProgressProvider)
{
    /// <summary>The level can be played.</summary>
    public void Init(GameController gameController) => throw new NotImplementedException();
}
