using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Game.Pictavo;

/// <summary>One picture that can be played: what the catalogue says of it, and how far the player is.</summary>
public sealed class LevelModel
{
    private LevelModel(Level level, LevelModelData data) => (TwsLevelData, Data) = (level, data);

    public Level TwsLevelData { get; }

    public LevelModelData Data { get; }

    /// <param name="level">Its file lies in a folder whose name is a number, under which the player's pieces are saved; without one it can't be played.</param>
    /// <param name="indexInScroll">Its place among the pictures; the first one explains the game.</param>
    public static bool TryCreateForProgressionLevel(Level level, int indexInScroll, [NotNullWhen(true)] out LevelModel? model)
    {
        var progress = ProjectContext.Require<PictavoProgressManager>();
        model = progress.FindData(level) is { } saved ? new LevelModel(level, new LevelModelData(saved, indexInScroll, progress.Saves)) : null;
        return model != null;
    }
}

/// <summary>How far the player is in one picture. Every change is saved at once.</summary>
/// <param name="saved">What is known of it already.</param>
/// <param name="saves">Null for a picture that is only tried out.</param>
public sealed class LevelModelData(LevelDataModel saved, int indexInScroll, LevelDataProvider? saves)
{
    private bool _isOver;

    /// <summary>Raised with the part of the current group that is placed, from 0 to 1.</summary>
    public event Action<float>? OnCurrentGroupProgressChanged;

    /// <summary>Whether it is the picture that explains the game.</summary>
    public bool IsTutorial => indexInScroll == 0;

    /// <summary>Whether it was done with while this was its model.</summary>
    public bool IsCompleted { get; set; }

    /// <summary>How much of the current group is placed; it is not saved.</summary>
    public float CurrentGroupProgress { get; private set; }

    public IReadOnlyList<string> IdsOfMatchedPieces => saved.MatchedPiecesIds ??= [];

    /// <summary>How much of the picture is placed, from 0 to 1.</summary>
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

    /// <summary>Forgets what is placed, so that the picture begins anew the next time. From now on nothing of it is saved.</summary>
    public void Clear()
    {
        _isOver = true;
        saves?.Clear(saved.Id);
    }

    private void Save()
    {
        if (!_isOver) saves?.SaveLevelData(saved);
    }
}
