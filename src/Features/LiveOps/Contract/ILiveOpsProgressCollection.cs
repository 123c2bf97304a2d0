namespace Twinsight.LiveOps;

/// <summary>Saves one object of each type for each event.</summary>
public interface ILiveOpsProgressCollection
{
    /// <summary>Returns the saved object; null when there is none.</summary>
    T? GetProgress<T>(int id) where T : class;

    void SetProgress<T>(int id, T progress) where T : class;
}
