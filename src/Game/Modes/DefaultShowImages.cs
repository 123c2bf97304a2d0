namespace Twinsight.Game;

/// <summary>Chooses which of a level's differences the player is to find, and hides the others.</summary>
public sealed class DefaultShowImages(TutorialSettings tutorialSettings, LevelProgressProvider levelProgressProvider)
{
    public void Show(GameModeType gameMode, Level? level, IReadOnlyList<Sprite> clickableImages, int objToFind) => throw new NotImplementedException();
}
