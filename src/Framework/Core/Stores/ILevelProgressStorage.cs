using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.Core;

/// <summary>Keeps records as files, each under a file name.</summary>
public interface ILevelProgressStorage
{
    void SaveData<T>(string filePath, T data);

    /// <summary>Reads a record; false when there is none that can be trusted.</summary>
    bool LoadData<T>(string filePath, [NotNullWhen(true)] out T? data);

    void DeleteData(string filePath);
}
