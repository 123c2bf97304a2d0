using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Saves each value to its own file; subclasses define the file format.</summary>
/// <remarks>A value is encoded first, and its file is then replaced as a whole, so a failure leaves the old value intact.</remarks>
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
            Log.Error($"'{fullPath}' could not be written; it keeps its old value.", e);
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
            Log.Error($"'{fullPath}' could not be read; the default is used.", e);
            return defaultValue;
        }
        return Decode(content, defaultValue);
    }

    public bool HasKey<T>(string key) => File.Exists(PathOf(key));

    public void Delete<T>(string key)
    {
        if (HasKey<T>(key)) File.Delete(PathOf(key));
    }

    /// <summary>Deletes the files in the store's folder, but no subfolders.</summary>
    public void DeleteAll()
    {
        if (!Directory.Exists(_prepath)) return;
        foreach (var file in Directory.GetFiles(_prepath)) File.Delete(file);
    }

    /// <summary>Does nothing, because every value is written to the disk at once.</summary>
    public void ForceSave() { }

    protected abstract byte[] Encode<T>(T value);

    protected abstract T Decode<T>(byte[] content, T defaultValue);

    protected virtual string PathOf(string key) => StoreFolder.PathOf(_prepath, key);
}

/// <summary>A data provider that can also access values by the full path of their file.</summary>
public interface IPathDataProvider : IDataProvider
{
    void SetValueByFullPath<T>(string fullPath, T value);

    T GetValueByFullPath<T>(string fullPath, T defaultValue);
}
