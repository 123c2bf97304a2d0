using Twinsight.Game;
using Twinsight.Game.Pictavo;

namespace Twinsight.Bench.Soak.Month;

/// <summary>
/// What a player notes about pictures in pieces: the pieces in their places, the
/// finished pictures, the keys that came for these, and the hints.
/// </summary>
internal sealed class PictureBook
{
    private const int KeysOfPicture = 9;

    // By the folder of each picture that is begun.
    private readonly Dictionary<string, int> _placed = [];

    private int _hints;

    // Of the longest ladder that he had. New levels take the place of repeated ones: then it is shorter for a while, and the keys stay where they are.
    private int _places;

    // Whether the last thing that he heard of was one that could not be played.
    private bool _isPassing;

    public int Finished { get; private set; }

    /// <summary>Those that could not be played, so that the next one came in their place.</summary>
    public int Missing { get; private set; }

    /// <summary>Begins to note which pictures are finished in the program that runs now.</summary>
    public void Listen() => ProjectContext.Require<PictavoEventSystem>().CompleteLevelEvent += (level, _) =>
    {
        _placed.Remove(FolderOf(level));
        // One that can't be had is done with before it lies on the table.
        _isPassing = App.Current.Find<LevelPlay>()?.Saved != level.Data;
        if (_isPassing) Missing++;
        else Finished++;
    };

    /// <summary>Looks at the picture on the table, if one lies there.</summary>
    public void Look()
    {
        if (App.Current.Find<LevelPlay>() is not { } play || ProjectContext.Require<MainModel>().CurrentLevelModel is not { Data.IsCompleted: false } level)
            return;
        // The last picture still lies there while the next one comes.
        if (play.Saved != level.Data) return;
        int noted = _placed.GetValueOrDefault(FolderOf(level));
        if (play.PlacedCount < noted)
            throw new FaultException($"The player has placed {noted} pieces of a picture, and {play.PlacedCount} are in their places.");
        _placed[FolderOf(level)] = play.PlacedCount;
    }

    /// <param name="count">Those that came, or -1 for one that was used.</param>
    public void AddHints(int count) => _hints += count;

    /// <exception cref="FaultException">The game has lost something, or given too much.</exception>
    public void Check()
    {
        var progress = ProjectContext.Require<PictavoProgressManager>();
        // The computer may have gone off before it was saved that the last one can't be played. Then that is found out again.
        if (_isPassing && progress.CompletedLevelsCount == Finished + Missing - 1) Missing--;
        _isPassing = false;
        Ledger.Compare("finished pictures", Finished + Missing, progress.CompletedLevelsCount);
        foreach (var (folder, placed) in _placed)
            Ledger.Compare($"pieces in picture {folder}", placed, progress.Saves.GetLevelData(int.Parse(folder)).MatchedPiecesIds?.Count ?? 0);
        var keys = ProjectContext.Require<PaintpairHelper>();
        if (!keys.IsEnabled) return;
        _places = Math.Max(_places, ProjectContext.Require<LevelsContent>().LadderLength);
        int spent = Enumerable.Range(0, _places).Sum(place => keys.GetTwsLevelKeys(new Level { Index = place }).Collected);
        Ledger.Compare("keys", Finished * KeysOfPicture, keys.NotDistributedKeys + spent);
    }

    /// <inheritdoc cref="Check"/>
    public void CheckHints()
    {
        if (ProjectContext.Require<EventsCounter>().GetSingle(Counters.PictavoLevelOpenCount) > 0)
            Ledger.Compare("hints for pictures", _hints, ProjectContext.Require<PlayerData>().HintsCount);
    }

    // "/paintpairs/0/12/level"
    private static string FolderOf(LevelModel level) => level.TwsLevelData.ContentUrl.Split('/')[^2];
}
