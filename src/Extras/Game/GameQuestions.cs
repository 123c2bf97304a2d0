using System.Globalization;

namespace Twinsight.Game;

/// <summary>Further questions to the game's services.</summary>
public static class GameQuestions
{
    extension(Trash)
    {
        /// <summary>The game's own; null as long as there is none.</summary>
        public static Trash? Instance => ProjectContext.IsProjectContext ? ProjectContext.GetInstance<Trash>() : null;
    }

    extension(DateHelper)
    {
        /// <summary>Today's day of the month.</summary>
        public static int Day => DateHelper.Now.Day;

        /// <summary>This month in two digits, as the keys of its texts have it: "03" in March.</summary>
        public static string Month2Digits => DateHelper.Now.ToString("MM", CultureInfo.InvariantCulture);
    }

    extension(GameplaySettingsProvider _)
    {
        public int Mulct => ProjectContext.Require<GameplaySettings>().Mulct;

        public bool IsDcLivesMode => DevicePrefsManager.IsDcLivesMode;

        public bool IsLoLivesMode => DevicePrefsManager.IsLoLivesMode;
    }

    extension(LevelsContent levels)
    {
        /// <summary>With the art mode's tutorial level.</summary>
        public int TotalArtLevelsCount => levels.ArtLevels?.levels?.Count ?? 0;
    }

    extension(MainMenuLibrary library)
    {
        /// <summary>The stages whose headers are among the rows in view.</summary>
        public List<ScrollRowStage> VisibleScrollRowStages => library.Node.AllBelow<ScrollRowStage>();

        /// <summary>The place on the ladder of the first level in view; -1 when none is.</summary>
        public int FirstVisiblePreviewIndex =>
            library.Node.AllBelow<ScrollItemLevelPreview>().Select(static item => item.Level?.Index).Where(static index => index != null).Min() ?? -1;
    }

    /// <summary>Lets a level that should have come with the program come from the server from now on.</summary>
    public static void TryLoadLevelFromServer(this LevelsContent levels, Level level)
    {
        if (levels.TwsLevels?.levels?.Find(level.Equals) is { } known) known.l = 0;
    }

    /// <summary>The level that the current mode would play now.</summary>
    public static Level? GetActual(this GameModeController modes, DifficultySelectorState state) => modes.Current.GetActual(state);

    /// <summary>Has a picture's package on the disk in time, while the player has keys that can open the picture.</summary>
    public static void PreloadPackWithLeveUrlForPaintpairNotDistributedKeys(this PreviewPackManager previews, string levelUrl)
    {
        if (ProjectContext.Require<PaintpairHelper>().NotDistributedKeys > 0) previews.PreloadPackWithLeveUrl(levelUrl);
    }

    public static bool ShowRateGameDialog(this QuorvaneUtils utils, int delayMilliseconds) => utils.Utils.ShowRateDialog(delayMilliseconds);
}
