using Quorvane.Crypto;

namespace Twinsight.Framework.Core;

/// <summary>Keeps each value in an encrypted file. In the folder of what came with the program it only reads.</summary>
public sealed class EncryptedFileDataProvider : FileDataProvider
{
    private readonly IJsonProvider _jsonProvider;
    private readonly ICryptoProvider _cryptoProvider;
    private readonly string _extension;
    private readonly bool _isStreaming;

    public EncryptedFileDataProvider(IJsonProvider jsonProvider, ICryptoProvider cryptoProvider, string prepath, string extension)
        : base(Check(jsonProvider, cryptoProvider, prepath))
    {
        _jsonProvider = jsonProvider;
        _cryptoProvider = cryptoProvider;
        _extension = extension;
        _isStreaming = prepath.StartsWith(App.Current.Files.PackagedFolder, StringComparison.Ordinal);
    }

    public override T GetValue<T>(string key, T defaultValue) =>
        string.IsNullOrEmpty(key) ? defaultValue : base.GetValue(key, defaultValue);

    public override void SetValueByFullPath<T>(string fullPath, T value)
    {
        if (!_isStreaming) base.SetValueByFullPath(fullPath, value);
    }

    protected override byte[] Encode<T>(T value) => EncryptedText.Write(value, _jsonProvider, _cryptoProvider);

    protected override T Decode<T>(byte[] content, T defaultValue) =>
        EncryptedText.Read(content, defaultValue, _jsonProvider, _cryptoProvider);

    protected override string PathOf(string key) => base.PathOf(string.IsNullOrEmpty(_extension) ? key : $"{key}.{_extension}");

    // The first that is missing is named, so the folder can't be checked before the providers.
    private static string Check(IJsonProvider jsonProvider, ICryptoProvider cryptoProvider, string prepath)
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        ArgumentNullException.ThrowIfNull(cryptoProvider);
        return prepath;
    }
}
