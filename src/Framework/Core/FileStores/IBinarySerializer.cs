namespace Twinsight.Framework.Core;

/// <summary>Turns objects into bytes and back.</summary>
public interface IBinarySerializer
{
    /// <summary>The object's bytes, or null when it can't be written.</summary>
    byte[]? Serialize<T>(T data);

    /// <summary>The object, or <paramref name="defaultValue"/> when the bytes are none.</summary>
    T Deserialize<T>(byte[]? bytes, T defaultValue);
}
