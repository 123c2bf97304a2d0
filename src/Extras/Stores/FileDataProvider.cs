using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Keeps each value in a file of its own; subclasses say what the file holds.</summary>
/// <remarks>A value is encoded before its file is touched, and the file is replaced as a whole: a failure leaves the old value.</remarks>
public abstract class FileDataProvider : IPathDataProvider
{
    private readonly string _prepath;

    protected FileDataProvider(string prepath)
    {
        if (string.IsNullOrEmpty(prepath)) throw new ArgumentNullException(nameof(prepath));
        _prepath = prepath;
    }

    public void SetValue<T>(string key, T value) => SetValueByFullPath(PathOf(key), value);

    public virtual T GetValue<T>(string key, T defaultValue) => GetValueByFullPath(PathOf(key), defaultValue);

    public virtual void SetValueByFullPath<T>(string fullPath, T value)
    {
        try
        {
            Files.Replace(fullPath, Encode(value));
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            Log.Error($"Failed to serialize. Reason: {e.Message}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{fullPath}' could not be written; the old value stays.", e);
        }
    }

    public T GetValueByFullPath<T>(string fullPath, T defaultValue)
    {
        if (!File.Exists(fullPath)) return defaultValue;
        byte[] content;
        try
        {
            content = File.ReadAllBytes(fullPath);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{fullPath}' could not be read; its default is used.", e);
            return defaultValue;
        }
        return Decode(content, defaultValue);
    }

    public bool HasKey<T>(string key) => File.Exists(PathOf(key));

    public void Delete<T>(string key)
    {
        if (HasKey<T>(key)) File.Delete(PathOf(key));
    }

    /// <summary>Deletes the files right in the store's folder; folders in it stay.</summary>
    public void DeleteAll()
    {
        if (!Directory.Exists(_prepath)) return;
        foreach (var file in Directory.GetFiles(_prepath)) File.Delete(file);
    }

    /// <summary>Nothing is left to do: every value is on disk as soon as it is set.</summary>
    public void ForceSave() { }

    protected abstract byte[] Encode<T>(T value);

    protected abstract T Decode<T>(byte[] content, T defaultValue);

    protected virtual string PathOf(string key) => StoreFolder.PathOf(_prepath, key);
}

/// <summary>Saved values that can also be reached by the full path of their file.</summary>
public interface IPathDataProvider : IDataProvider
{
    void SetValueByFullPath<T>(string fullPath, T value);

    T GetValueByFullPath<T>(string fullPath, T defaultValue);
}
