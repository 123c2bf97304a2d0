/*
 * Lets the player confirm or cancel a replay of a won level, and leaves the start of the level to
 * the caller. Open stores the level and the caller's action, which Fill and both button handlers
 * read later, so it has to run before them. Fill reports the popup and shows the level's picture
 * and medal. Either button reports its choice and goes back; only the play button runs the action.
 */
namespace Twinsight.Game;

/// <summary>Asks whether to play a won level again.</summary>
public sealed class ReplayLevelPopupController : AbstractWindowController<ReplayLevelPopupView>, IOpen<ReplayLevelPopupSettings>
{
    private const string Screen = "replay_level_popup";

    /// <summary>
    /// Both services are looked up during construction, so the context must provide them by then.
    /// </summary>
    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly GameplaySettingsProvider _gameplaySettings = ProjectContext.Require<GameplaySettingsProvider>();

    // Set in Open, which is always called first.
    private ReplayLevelPopupSettings _settings = null!;

    public override string ScreenId => Screen;

    public static ReplayLevelPopupView Build(Node window) => ReplayLevelPopupView.Build(window, ProjectContext.Require<PreviewPackManager>());

    public void Open(ReplayLevelPopupSettings value) => _settings = value;

    protected override void Fill()
    {
        _analytics.SendScreenShow(Screen, "menu");
        _view.Preview.Show(_settings.Level, color: true);
        // The pattern names the token and tests it at once: None gives a null mark, another token
        // its icon.
        _view.Preview.ShowMark(ComboHelper.GetLevelToken(_settings.Level) is var token and not TokenType.None ? TokenIcons.Of(token) : null);
    }

    protected override void OnSubscribe()
    {
        _view.Play.Subscribe(ReplayLevel);
        _view.Cancel.Subscribe(CancelReplay);
    }

    private void ReplayLevel()
    {
        Report("play");
        // Runs before Back, so the caller's action must not rely on this window having been left.
        _settings.ReplayLevelAction(_settings.Level);
        _manager.Back();
    }

    private void CancelReplay()
    {
        Report("close");
        _manager.Back();
    }

    private void Report(string action) =>
        _analytics.SendScreenAction(Screen, action, _settings.Level, _gameplaySettings.GetStage(_settings.Level.Index), GameModeType.Default);
}

/// <summary>A won level, and the action that starts it again.</summary>
public sealed record ReplayLevelPopupSettings(Level Level, Action<Level> ReplayLevelAction);

/// <summary>The view of the popup that asks whether to play a level again.</summary>
public sealed class ReplayLevelPopupView(LevelPrint preview, SimpleButton play, SimpleButton cancel) : AbstractWindowView
{
    public LevelPrint Preview => preview;

    public SimpleButton Play => play;

    public SimpleButton Cancel => cancel;

    public static ReplayLevelPopupView Build(Node window, ILevelPreviews previews)
    {
        var popup = PopupFrame.Put(window, title: "replay_level_title", text: "replay_level_text");
        // Arguments are evaluated from left to right, so the picture is put in first, then the
        // play button, then the cancel button.
        return new ReplayLevelPopupView(LevelPrint.Put(popup, previews), Buttons.Primary(popup.Buttons, "replay_level_play", "replay"),
            Buttons.Text(popup.Buttons, "common_not_now"));
    }
}
