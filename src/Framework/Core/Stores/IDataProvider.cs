namespace Twinsight.Framework.Core;

/// <summary>Saved values of any type under text keys; what the feature modules keep their state in.</summary>
public interface IDataProvider
{
    void SetValue<T>(string key, T value);

    /// <summary>The saved value, or <paramref name="defaultValue"/> when there is none.</summary>
    T GetValue<T>(string key, T defaultValue);

    void Delete<T>(string key);

    void DeleteAll();

    bool HasKey<T>(string key);

    /// <summary>Writes what is still in memory to disk now.</summary>
    void ForceSave();
}
