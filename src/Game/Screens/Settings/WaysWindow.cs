namespace Twinsight.Game;

/// <summary>Lets the player choose between the ways to play. All of the game depends on that, so it begins anew.</summary>
public sealed class WaysWindow(IReadOnlyList<(WayToPlay Way, RowChoice Row)> choices, Curtain curtain) : AbstractWindowViewController
{
    private const float FadeSeconds = 0.3f;

    public override string ScreenId => "Ways";

    /// <summary>The way in which the game is played now.</summary>
    public static WayToPlay Current =>
        ProjectContext.Require<PaintpairHelper>().IsEnabled ? WayToPlay.Art : DevicePrefsManager.IsLibraryMode ? WayToPlay.Library : WayToPlay.Classic;

    public static WaysWindow Build(Node window)
    {
        var rows = RowGroup.Put(PopupFrame.PutSheet(window, "settings_ways", CommonTexts.Done, width: 560).Column);
        return new WaysWindow(
        [
            (WayToPlay.Library, rows.Choice("library", PictureOf("library"), "way_library", "way_library_text")),
            (WayToPlay.Classic, rows.Choice("classic", PictureOf("classic"), "way_classic", "way_classic_text")),
            (WayToPlay.Art, rows.Choice("art", PictureOf("art"), "way_art", "way_art_text")),
        ], Curtain.Put(window));
    }

    public static Words NameOf(WayToPlay way) => way switch
    {
        WayToPlay.Library => "way_library",
        WayToPlay.Classic => "way_classic",
        _ => "way_art",
    };

    public void Mark(WayToPlay chosen)
    {
        foreach (var (way, row) in choices) row.IsChosen = way == chosen;
    }

    /// <summary>Begins the game anew in another way. What shows the one before has vanished by now.</summary>
    private static void Begin(WayToPlay way)
    {
        PlatformSettings.ChosenMenu = way.ToString().ToLowerInvariant();
        // What was found in the level below is there the next time, unless each is played in one go.
        ProjectContext.GetInstance<GameController>()?.Quit();
        App.Current.Restart();
    }

    protected override void Refresh() => Mark(Current);

    protected override void OnSubscribe()
    {
        // The settings were below all the time; the menu comes back as from any popup.
        _manager.OnEscape = () => _manager.Back(Measures.IsPhone || _manager.IsOpened<SettingsWindowController>() ? SettingsSheets.Back : null);
        foreach (var (way, row) in choices) row.Button.Subscribe(Choose, way);
    }

    private static Picture? PictureOf(string way) => App.Current.Resources.Load<Texture>("drawings/ways/" + way);

    private void Choose(WayToPlay way)
    {
        if (way == Current) return;
        Mark(way);
        Unsubscribe();
        curtain.Close(FadeSeconds, () => Begin(way));
    }
}

/// <summary>The ways to play, by the names of the menus with which they begin.</summary>
public enum WayToPlay { Library, Classic, Art }
