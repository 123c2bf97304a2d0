using System.Globalization;

namespace Twinsight.Game;

/// <summary>Additional queries for the game's services.</summary>
public static class GameExtensions
{
    extension(Trash)
    {
        /// <summary>The game's instance; null while no game is running.</summary>
        public static Trash? Instance => ProjectContext.IsProjectContext ? ProjectContext.GetInstance<Trash>() : null;
    }

    extension(DateHelper)
    {
        /// <summary>The current day of the month.</summary>
        public static int Day => DateHelper.Now.Day;

        /// <summary>The current month in two digits, such as "03" for March, as used in text keys.</summary>
        public static string Month2Digits => DateHelper.Now.ToString("MM", CultureInfo.InvariantCulture);
    }

    extension(GameplaySettingsProvider _)
    {
        public int Mulct => ProjectContext.Require<GameplaySettings>().Mulct;

        public bool IsDcLivesMode => DevicePrefsManager.IsDcLivesMode;

        public bool IsLoLivesMode => DevicePrefsManager.IsLoLivesMode;
    }

    extension(LevelsContent levelsContent)
    {
        /// <summary>The number of art levels, including the tutorial level.</summary>
        public int TotalArtLevelsCount => levelsContent.ArtLevels?.levels?.Count ?? 0;
    }

    extension(MainMenuLibrary library)
    {
        /// <summary>The stage headers among the visible rows.</summary>
        public List<ScrollRowStage> VisibleScrollRowStages => library.Node.AllBelow<ScrollRowStage>();

        /// <summary>The index on the ladder of the first visible level; -1 if no level is visible.</summary>
        public int FirstVisiblePreviewIndex =>
            library.Node.AllBelow<ScrollItemLevelPreview>().Select(static item => item.Level?.Index).Where(static index => index != null).Min() ?? -1;
    }

    /// <summary>Marks a level as not included in the program, so that it is loaded from the server.</summary>
    public static void TryLoadLevelFromServer(this LevelsContent levelsContent, Level level)
    {
        if (levelsContent.TwsLevels?.levels?.Find(level.Equals) is { } known) known.l = 0;
    }

    /// <summary>Returns the level that the current game mode would play next.</summary>
    public static Level? GetActual(this GameModeController modes, DifficultySelectorState state) => modes.Current.GetActual(state);

    /// <summary>Downloads the package of a picture's preview in advance if the player has unused keys, which may open the picture.</summary>
    public static void PreloadPackWithLeveUrlForPaintpairNotDistributedKeys(this PreviewPackManager previews, string levelUrl)
    {
        if (ProjectContext.Require<PaintpairHelper>().NotDistributedKeys > 0) previews.PreloadPackWithLeveUrl(levelUrl);
    }

    public static bool ShowRateGameDialog(this QuorvaneUtils utils, int delayMilliseconds) => utils.Utils.ShowRateDialog(delayMilliseconds);
}
