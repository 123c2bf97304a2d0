using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Twinsight.Framework.Core;

/// <summary>Keeps records as text files of two lines: a hash, and the record's JSON that the hash vouches for.</summary>
/// <remarks>A file that was damaged or edited gives way to its copy; its owner starts anew only when that is damaged too.</remarks>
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

    /// <summary>Replaces the record's file beside the main thread.</summary>
    public void SaveData<T>(string filePath, T data)
    {
        var json = _jsonProvider.ToJson(data);
        Saves.Write(PathOf(filePath), Encoding.UTF8.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{HashOf(json)}\n{json}\n")));
    }

    /// <summary>Reads a record. When the disk refuses it the program ends: who played on would lose what the file holds.</summary>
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
        // A first line that is no number counts as 0.
        _ = int.TryParse(reader.ReadLine(), NumberStyles.Integer, CultureInfo.InvariantCulture, out int hash);
        if (reader.ReadLine() is not { } json || reader.ReadLine() != null || hash != HashOf(json)) return null;
        try
        {
            return _jsonProvider.FromJson<T>(json);
        }
        catch (Exception)
        {
            // Whatever the provider objects to: a record that can't be read is of no use.
            return null;
        }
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
