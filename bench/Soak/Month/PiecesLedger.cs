using Twinsight.Game;
using Twinsight.Game.Pictavo;

namespace Twinsight.Bench.Soak.Month;

/// <summary>Counts the placed pieces, finished pictures, keys and hints of the pictures in pieces, and compares them with the game's own numbers.</summary>
internal sealed class PiecesLedger
{
    private const int KeysOfPicture = 9;

    // The number of placed pieces in each picture that is not finished yet, by the picture's folder.
    private readonly Dictionary<string, int> _placed = [];

    private int _hints;

    // The length of the longest ladder so far. The ladder gets shorter for a while when new levels replace repeated ones, but keeps the keys.
    private int _places;

    // Whether the last completed picture was skipped because it could not be loaded.
    private bool _isPassing;

    public int Finished { get; private set; }

    /// <summary>The number of pictures that were skipped because they could not be loaded.</summary>
    public int Missing { get; private set; }

    /// <summary>Starts to count the finished pictures in the running game. Call this once after each start.</summary>
    public void SubscribeToWins() => ProjectContext.Require<PictavoEventSystem>().CompleteLevelEvent += (level, _) =>
    {
        _placed.Remove(FolderOf(level));
        // A picture that can't be loaded is completed before it appears on the table.
        _isPassing = App.Current.Find<LevelPlay>()?.SavedProgress != level.Data;
        if (_isPassing) Missing++;
        else Finished++;
    };

    /// <summary>Counts the placed pieces of the picture on the table, and checks that none are lost.</summary>
    public void Update()
    {
        if (App.Current.Find<LevelPlay>() is not { } play || ProjectContext.Require<MainModel>().CurrentLevelModel is not { Data.IsCompleted: false } level)
            return;
        // The last picture stays on the table until the next one has loaded.
        if (play.SavedProgress != level.Data) return;
        int noted = _placed.GetValueOrDefault(FolderOf(level));
        if (play.PlacedCount < noted)
            throw new FaultException($"The player has placed {noted} pieces of a picture, and {play.PlacedCount} are in their places.");
        _placed[FolderOf(level)] = play.PlacedCount;
    }

    /// <param name="count">The number of new hints, or -1 for a used one.</param>
    public void AddHints(int count) => _hints += count;

    /// <exception cref="FaultException">The game has lost something, or given too much.</exception>
    public void Check()
    {
        var progress = ProjectContext.Require<PictavoProgressManager>();
        // The computer may have gone off before the game had saved that it skipped the last picture. The game then skips it again.
        if (_isPassing && progress.CompletedLevelsCount == Finished + Missing - 1) Missing--;
        _isPassing = false;
        Ledger.Compare("finished pictures", Finished + Missing, progress.CompletedLevelsCount);
        foreach (var (folder, placed) in _placed)
            Ledger.Compare($"pieces in picture {folder}", placed, progress.SavedLevels.GetLevelData(int.Parse(folder)).MatchedPiecesIds?.Count ?? 0);
        var paintpair = ProjectContext.Require<PaintpairHelper>();
        if (!paintpair.IsEnabled) return;
        _places = Math.Max(_places, ProjectContext.Require<LevelsContent>().LadderLength);
        int spent = Enumerable.Range(0, _places).Sum(place => paintpair.GetTwsLevelKeys(new Level { Index = place }).Collected);
        Ledger.Compare("keys", Finished * KeysOfPicture, paintpair.NotDistributedKeys + spent);
    }

    /// <inheritdoc cref="Check"/>
    public void CheckHints()
    {
        if (ProjectContext.Require<EventsCounter>().GetSingle(Counters.PictavoLevelOpenCount) > 0)
            Ledger.Compare("hints for pictures", _hints, ProjectContext.Require<PlayerData>().HintsCount);
    }

    // The address looks like this: "/paintpairs/0/12/level"
    private static string FolderOf(LevelModel level) => level.TwsLevelData.ContentUrl.Split('/')[^2];
}
