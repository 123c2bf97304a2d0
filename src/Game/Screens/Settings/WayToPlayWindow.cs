namespace Twinsight.Game;

/// <summary>Lets the player choose the way to play. The whole game depends on it, so the game restarts.</summary>
public sealed class WayToPlayWindow(IReadOnlyList<(WayToPlay Way, RowChoice Row)> choices, ScreenCover cover) : AbstractWindowViewController
{
    private const float FadeSeconds = 0.3f;

    public override string ScreenId => "Ways";

    /// <summary>The current way to play.</summary>
    public static WayToPlay Current =>
        ProjectContext.Require<PaintpairHelper>().IsEnabled ? WayToPlay.Art : DevicePrefsManager.IsLibraryMode ? WayToPlay.Library : WayToPlay.Classic;

    public static WayToPlayWindow Build(Node window)
    {
        var rows = RowGroup.Put(PopupFrame.PutSheet(window, "settings_ways", CommonTexts.Done, width: 560).Column);
        return new WayToPlayWindow(
        [
            (WayToPlay.Library, rows.Choice("library", PictureOf("library"), "way_library", "way_library_text")),
            (WayToPlay.Classic, rows.Choice("classic", PictureOf("classic"), "way_classic", "way_classic_text")),
            (WayToPlay.Art, rows.Choice("art", PictureOf("art"), "way_art", "way_art_text")),
        ], ScreenCover.Put(window));
    }

    public static Words NameOf(WayToPlay way) => way switch
    {
        WayToPlay.Library => "way_library",
        WayToPlay.Classic => "way_classic",
        _ => "way_art",
    };

    public void MarkChosen(WayToPlay chosen)
    {
        foreach (var (way, row) in choices) row.IsChosen = way == chosen;
    }

    /// <summary>Restarts the game with another way to play. The screen is already covered.</summary>
    private static void RestartWith(WayToPlay way)
    {
        PlatformSettings.ChosenMenu = way.ToString().ToLowerInvariant();
        // Quitting saves the differences found in the open level, if the game keeps progress in levels.
        ProjectContext.GetInstance<GameController>()?.Quit();
        App.Current.Restart();
    }

    protected override void Refresh() => MarkChosen(Current);

    protected override void OnSubscribe()
    {
        // If this window was opened from the settings, they slide back in; the menu returns as after any popup.
        _manager.OnEscape = () => _manager.Back(Measures.IsPhone || _manager.IsOpened<SettingsWindowController>() ? SettingsSheets.Back : null);
        foreach (var (way, row) in choices) row.Button.Subscribe(Choose, way);
    }

    private static Picture? PictureOf(string way) => App.Current.Resources.Load<Texture>("drawings/ways/" + way);

    private void Choose(WayToPlay way)
    {
        if (way == Current) return;
        MarkChosen(way);
        Unsubscribe();
        cover.HideWindow(FadeSeconds, () => RestartWith(way));
    }
}

/// <summary>The ways to play, named after the menus with which they begin.</summary>
public enum WayToPlay { Library, Classic, Art }
