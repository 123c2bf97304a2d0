using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.Core;

/// <summary>Saves byte arrays as files in one of the program's folders.</summary>
public sealed class FileBinaryDataProvider : IBinaryDataProvider
{
    private readonly string _path;

    public FileBinaryDataProvider(FileDataType dataType, string subfolder) => _path = Path.Combine(FolderOf(dataType), subfolder);

    public bool GetData(string key, [NotNullWhen(true)] out byte[]? data)
    {
        byte[]? read = null;
        bool found = Try(() => read = File.ReadAllBytes(GetSaveKey(key)));
        data = read;
        return found && data != null;
    }

    public bool SaveData(string key, byte[] data) => Try(() => Files.Replace(GetSaveKey(key), data));

    public bool RemoveData(string key) => Try(() =>
    {
        if (File.Exists(GetSaveKey(key))) File.Delete(GetSaveKey(key));
    });

    public string GetSaveKey(string key) => StoreFolder.PathOf(_path, key);

    private static string FolderOf(FileDataType dataType) => dataType switch
    {
        FileDataType.GameSave => ApplicationUtils.SaveDirectory,
        FileDataType.GameContent => ApplicationUtils.GameResources,
        FileDataType.OpsSave => ApplicationUtils.OpsSaveDirectory,
        FileDataType.OpsContent => ApplicationUtils.OpsResources,
        _ => throw new ArgumentException($"There is no save path for type: {dataType}"),
    };

    private static bool Try(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return false;
        }
    }
}

/// <summary>Saves byte arrays by key; every method returns whether it succeeded.</summary>
public interface IBinaryDataProvider
{
    bool GetData(string key, [NotNullWhen(true)] out byte[]? data);

    bool SaveData(string key, byte[] data);

    bool RemoveData(string key);

    /// <summary>Returns the path of the key's file.</summary>
    string GetSaveKey(string key);
}

/// <summary>The folders that a <see cref="FileBinaryDataProvider"/> can use.</summary>
public enum FileDataType { GameSave, GameContent, OpsSave, OpsContent }
