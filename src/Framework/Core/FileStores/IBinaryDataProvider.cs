using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.Core;

/// <summary>Keeps byte arrays under keys; every operation tells whether it succeeded.</summary>
public interface IBinaryDataProvider
{
    bool GetData(string key, [NotNullWhen(true)] out byte[]? data);

    bool SaveData(string key, byte[] data);

    bool RemoveData(string key);

    /// <summary>The path of the key's file.</summary>
    string GetSaveKey(string key);
}
