/*
 * Stands in for the game's window: it shows the two pictures so that taps and colours are real,
 * and keeps the latest values that the level reports for the tests to read. LevelStage creates it
 * when the level asks for a window and then steps the game until IsOpen. Reports that no test
 * reads are ignored.
 */
namespace Twinsight.Game.Tests;

/// <summary>A game window with only the two pictures, which records everything else that the level reports.</summary>
internal sealed class PlainGameWindow : IGameWindow
{
    public PlainGameWindow(GameWindowSettings settings, CameraController cameras)
    {
        Settings = settings;
        var screen = new Node("Game screen");
        screen.Add(new Canvas { ReferenceSize = new(1280, 800) });
        Images = GameImagesController.Put(screen);
        // Two frames of 606 pixels with a gap of 20 leave 24 pixels free on either side of the
        // 1280. LookingTests relies on the distance of 626.
        for (int i = 0; i < 2; i++) Images.Prints[i].Node.At(24 + i * 626, 198, 606, 384);
        // The pictures start to listen only after 0.3 seconds of game time, so the game must be
        // stepped before taps can count.
        Tween.Call(0.3, () => Images.AddListener(settings.Game, cameras), screen);
    }

    public GameWindowSettings Settings { get; }

    public GameImagesController Images { get; }

    public bool IsOpen => Images.IsInit;

    public int Stars { get; private set; }

    public int Lives { get; private set; }

    public float Seconds { get; private set; }

    public bool HasHintButton { get; private set; } = true;

    /// <summary>The marks that were animated after the win, from left to right.</summary>
    public IReadOnlyList<ClickItem> Celebrated { get; private set; } = [];

    /// <summary>The short notices that were shown, such as "-30".</summary>
    public List<string> Notices { get; } = [];

    public GameImagesController GameImagesController => Images;

    public void SetMode(bool isTimeMode) { }

    public void SetTime(float seconds) => Seconds = seconds;

    public void TimerAnimation(bool state, float duration) { }

    public void MissClick(int mulct) => Notices.Add($"-{mulct}");

    public void AddTime(int time) => Notices.Add($"+{time}");

    public void CreateLives(int lives, int total) => Lives = lives;

    public void SetLives(int lives) => Lives = lives;

    /// <summary>
    /// Takes over the number at once, without particles and without calling the callback.
    /// </summary>
    public void SetActiveStarsWithParticle(int count, Vector2 trueClickPosition, Action? callback) => Stars = count;

    public void SetActiveStarsWithoutParticle(int count) => Stars = count;

    public void SetActiveHintButton(bool state, bool isDisableAnimation) => HasHintButton = state;

    public void SetPauseLevelTimer(bool pause) { }

    /// <summary>
    /// Calls neither action, so a lost level stays lost until a test calls SecondChance on the
    /// level itself.
    /// </summary>
    public void OfferSecondChance(Action goOn, Action<AdsPlacements> giveUp) { }

    /// <summary>
    /// The level is only told that the animation is over after 1.6 seconds. Tests that expect "won"
    /// step 2 seconds for this reason, and until then the outcome stays empty.
    /// </summary>
    public void AnimateOnWin(Action onComplete, IReadOnlyList<ClickItem> items)
    {
        Celebrated = items;
        Tween.Call(1.6, onComplete, Images);
    }
}
