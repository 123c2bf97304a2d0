using Quorvane.Crypto;

namespace Twinsight.Framework.Core;

/// <summary>The encrypted form of a saved value's text; an empty text, which no cipher takes, stays empty.</summary>
internal static class EncryptedText
{
    public static byte[] Write<T>(T value, IJsonProvider jsonProvider, ICryptoProvider cryptoProvider)
    {
        var text = StoredText.Write(value, jsonProvider);
        return text.Length == 0 ? [] : cryptoProvider.EncryptString(text);
    }

    public static T Read<T>(byte[] content, T defaultValue, IJsonProvider jsonProvider, ICryptoProvider cryptoProvider) =>
        content.Length == 0 ? defaultValue : StoredText.Read(cryptoProvider.DecryptString(content), defaultValue, jsonProvider);
}
