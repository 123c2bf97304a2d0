using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Twinsight.Framework.Core;

/// <summary>Keeps records as text files of two lines: a hash, and the record's JSON that the hash vouches for.</summary>
/// <remarks>A file that was damaged or edited is deleted when it is read, and its owner starts anew.</remarks>
public sealed class StorageService : ILevelProgressStorage
{
    private readonly IJsonProvider _jsonProvider;
    private readonly string _directory = ApplicationUtils.SaveDirectory;
    private readonly string _integrityConstant;

    public StorageService(IJsonProvider jsonProvider)
        : this(jsonProvider, ShippedSettings.Read<StorageSettings>("storage")) { }

    public StorageService(IJsonProvider jsonProvider, StorageSettings settings)
    {
        _jsonProvider = jsonProvider;
        _integrityConstant = settings.IntegrityConstant;
    }

    /// <summary>Replaces the record's file. When the disk refuses, the old file stays and the log tells why.</summary>
    public void SaveData<T>(string filePath, T data)
    {
        var json = _jsonProvider.ToJson(data);
        var lines = string.Create(CultureInfo.InvariantCulture, $"{HashOf(json)}\n{json}\n");
        try
        {
            Files.Replace(PathOf(filePath), Encoding.UTF8.GetBytes(lines));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{filePath}' could not be saved; its last state stays.", e);
        }
    }

    public bool LoadData<T>(string filePath, [NotNullWhen(true)] out T? data)
    {
        data = default;
        var path = PathOf(filePath);
        if (!File.Exists(path)) return false;

        string[] lines;
        try
        {
            lines = File.ReadAllLines(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{filePath}' could not be read; it stays for another try.", e);
            return false;
        }

        if (IsIntact(lines) && TryParse(lines[1], out data)) return true;
        Log.Warn($"'{filePath}' is damaged and goes; what it held begins anew.");
        DeleteData(filePath);
        return false;
    }

    public void DeleteData(string filePath)
    {
        var path = PathOf(filePath);
        try
        {
            if (File.Exists(path)) File.Delete(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{filePath}' could not be deleted.", e);
        }
    }

    private bool IsIntact(string[] lines)
    {
        if (lines.Length != 2) return false;
        // A first line that is no number counts as 0.
        _ = int.TryParse(lines[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out int hash);
        return hash == HashOf(lines[1]);
    }

    private bool TryParse<T>(string json, [NotNullWhen(true)] out T? data)
    {
        try
        {
            data = _jsonProvider.FromJson<T>(json);
        }
        catch (Exception)
        {
            // Whatever the provider objects to: a record that can't be read is of no use.
            data = default;
        }
        return data is not null;
    }

    private int HashOf(string json) => LegacyStringHash.Compute(_integrityConstant + json);

    private string PathOf(string filePath) => StoreFolder.PathOf(_directory, filePath);
}

/// <summary>Keeps records as files, each under a file name.</summary>
public interface ILevelProgressStorage
{
    void SaveData<T>(string filePath, T data);

    /// <summary>Reads a record; false when there is none that can be trusted.</summary>
    bool LoadData<T>(string filePath, [NotNullWhen(true)] out T? data);

    void DeleteData(string filePath);
}

/// <summary>What a <see cref="StorageService"/> signs its files with.</summary>
/// <param name="IntegrityConstant">Mixed into every file's hash. With another one, older files count as damaged.</param>
public sealed record StorageSettings(string IntegrityConstant);
