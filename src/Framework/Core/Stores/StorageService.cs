using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Twinsight.Framework.Core;

/// <summary>Saves records as text files with two lines: a hash, and the JSON that the hash is computed from.</summary>
/// <remarks>If a file is damaged or was edited, its backup copy is loaded. If the copy is damaged too, the record counts as missing.</remarks>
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

    private static Saves Saves => App.Current.Saves;

    /// <summary>Saves a record on a background thread.</summary>
    public void SaveData<T>(string filePath, T data)
    {
        var json = _jsonProvider.ToJson(data);
        Saves.Write(PathOf(filePath), Encoding.UTF8.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{HashOf(json)}\n{json}\n")));
    }

    /// <summary>Loads a record. If the disk can't be read, the program quits: the player would otherwise overwrite the saved data by playing on.</summary>
    public bool LoadData<T>(string filePath, [NotNullWhen(true)] out T? data)
    {
        data = default;
        try
        {
            if (Saves.Read(PathOf(filePath), Parse<T>) is not T found) return false;
            data = found;
            return true;
        }
        catch (IOException e)
        {
            App.Current.Quit(e.Message);
            return false;
        }
    }

    public void DeleteData(string filePath) => Saves.Delete(PathOf(filePath));

    private object? Parse<T>(byte[] content)
    {
        using var reader = new StreamReader(new MemoryStream(content));
        // A first line that is not a number counts as 0.
        _ = int.TryParse(reader.ReadLine(), NumberStyles.Integer, CultureInfo.InvariantCulture, out int hash);
        if (reader.ReadLine() is not { } json || reader.ReadLine() != null || hash != HashOf(json)) return null;
        try
        {
            return _jsonProvider.FromJson<T>(json);
        }
        catch (Exception)
        {
            // Providers throw different exceptions. A record that can't be read counts as damaged.
            return null;
        }
    }

    private int HashOf(string json) => LegacyStringHash.Compute(_integrityConstant + json);

    private string PathOf(string filePath) => StoreFolder.PathOf(_directory, filePath);
}

/// <summary>Saves records as files.</summary>
public interface ILevelProgressStorage
{
    void SaveData<T>(string filePath, T data);

    /// <summary>Loads a record. Returns false if there is no undamaged one.</summary>
    bool LoadData<T>(string filePath, [NotNullWhen(true)] out T? data);

    void DeleteData(string filePath);
}

/// <summary>The settings of the <see cref="StorageService"/>.</summary>
/// <param name="IntegrityConstant">A text that is included in each file's hash. If it changes, all existing files count as damaged.</param>
public sealed record StorageSettings(string IntegrityConstant);
