using Quorvane.Crypto;

namespace Twinsight.Framework.Core;

/// <summary>Saves each value to an encrypted file. In the folder of files that come with the program, values can only be read.</summary>
public sealed class EncryptedFileDataProvider : FileDataProvider
{
    private readonly IJsonProvider _jsonProvider;
    private readonly ICryptoProvider _cryptoProvider;
    private readonly string _extension;
    private readonly bool _isStreaming;

    public EncryptedFileDataProvider(IJsonProvider jsonProvider, ICryptoProvider cryptoProvider, string prepath, string extension)
        : base(CheckArguments(jsonProvider, cryptoProvider, prepath))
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

    // Checks the providers before the folder, so that the exception names the first missing argument.
    private static string CheckArguments(IJsonProvider jsonProvider, ICryptoProvider cryptoProvider, string prepath)
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        ArgumentNullException.ThrowIfNull(cryptoProvider);
        return prepath;
    }
}

/// <summary>Saves values in the preferences, with both keys and values encrypted.</summary>
public sealed class EncryptedPrefsDataProvider : IDataProvider
{
    private readonly IJsonProvider _jsonProvider;
    private readonly ICryptoProvider _cryptoProvider;

    public EncryptedPrefsDataProvider(IJsonProvider jsonProvider, ICryptoProvider cryptoProvider)
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        ArgumentNullException.ThrowIfNull(cryptoProvider);
        _jsonProvider = jsonProvider;
        _cryptoProvider = cryptoProvider;
    }

    private static Preferences Store => App.Current.Preferences;

    public void SetValue<T>(string key, T value) =>
        Store.SetText(Encrypt(key), Convert.ToBase64String(EncryptedText.Write(value, _jsonProvider, _cryptoProvider)));

    public T GetValue<T>(string key, T defaultValue) =>
        EncryptedText.Read(Convert.FromBase64String(Store.GetText(Encrypt(key))), defaultValue, _jsonProvider, _cryptoProvider);

    public void Delete<T>(string key) => Store.Delete(Encrypt(key));

    /// <summary>Deletes all of the program's preferences, including those saved by other code.</summary>
    public void DeleteAll() => Store.DeleteAll();

    public bool HasKey<T>(string key) => Store.Has(Encrypt(key));

    public void ForceSave() => Store.Save();

    // Equal keys give equal encrypted text, so entries can be found again.
    private string Encrypt(string key) => Convert.ToBase64String(_cryptoProvider.EncryptString(key));
}

/// <summary>Encrypts and decrypts the text of saved values. An empty text stays empty, because it can't be encrypted.</summary>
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
