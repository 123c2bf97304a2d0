namespace Twinsight.LiveOps;

/// <summary>Keeps one record of each type for each event.</summary>
public interface ILiveOpsProgressCollection
{
    /// <summary>Null when nothing of the type was kept for the event.</summary>
    T? GetProgress<T>(int id) where T : class;

    void SetProgress<T>(int id, T progress) where T : class;
}
