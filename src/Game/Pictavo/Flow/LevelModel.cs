using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Game.Pictavo;

/// <summary>A picture that can be played, with its catalogue entry and the player's progress.</summary>
public sealed class LevelModel
{
    private LevelModel(Level level, LevelModelData data) => (TwsLevelData, Data) = (level, data);

    public Level TwsLevelData { get; }

    public LevelModelData Data { get; }

    /// <param name="level">The picture. Its file must lie in a folder named with a number, under which the progress is saved; else the result is false.</param>
    /// <param name="indexInScroll">The index of the picture; the first one has the tutorial.</param>
    public static bool TryCreateForProgressionLevel(Level level, int indexInScroll, [NotNullWhen(true)] out LevelModel? model)
    {
        var progress = ProjectContext.Require<PictavoProgressManager>();
        model = progress.FindData(level) is { } saved ? new LevelModel(level, new LevelModelData(saved, indexInScroll, progress.SavedLevels)) : null;
        return model != null;
    }
}

/// <summary>The player's progress in one picture. Every change is saved at once.</summary>
/// <param name="saved">The progress saved so far.</param>
/// <param name="saves">Saves the progress; null for a picture whose progress is not kept.</param>
public sealed class LevelModelData(LevelDataModel saved, int indexInScroll, LevelDataProvider? saves)
{
    private bool _isCleared;

    /// <summary>Raised with the placed part of the current group, from 0 to 1.</summary>
    public event Action<float>? OnCurrentGroupProgressChanged;

    /// <summary>Whether this picture has the tutorial.</summary>
    public bool IsTutorial => indexInScroll == 0;

    /// <summary>Whether the picture was completed or skipped since this object was created.</summary>
    public bool IsCompleted { get; set; }

    /// <summary>The placed part of the current group, from 0 to 1. It is not saved.</summary>
    public float CurrentGroupProgress { get; private set; }

    public IReadOnlyList<string> IdsOfMatchedPieces => saved.MatchedPiecesIds ??= [];

    /// <summary>The placed part of the picture, from 0 to 1.</summary>
    public float Progress => saved.Progress;

    public bool IsInProcess => Progress is > 0 and < 1;

    public bool WasUsedHint
    {
        get => saved.WasUsedHint;
        set
        {
            saved.WasUsedHint = value;
            Save();
        }
    }

    public void SetPiecesCount(int count)
    {
        saved.PiecesCount = count;
        Save();
    }

    public void MatchPiece(string pieceId)
    {
        (saved.MatchedPiecesIds ??= []).Add(pieceId);
        Save();
    }

    public void SetCurrentGroupProgress(float progress)
    {
        CurrentGroupProgress = progress;
        OnCurrentGroupProgressChanged?.Invoke(progress);
    }

    /// <summary>Deletes the saved progress, so that the picture starts from the beginning the next time. Later changes are not saved.</summary>
    public void Clear()
    {
        _isCleared = true;
        saves?.Clear(saved.Id);
    }

    private void Save()
    {
        if (!_isCleared) saves?.SaveLevelData(saved);
    }
}
