using Quorvane.Crypto;

namespace Twinsight.Framework.Core;

/// <summary>Keeps values in the preferences store, with both keys and values encrypted.</summary>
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

    /// <summary>Deletes every saved value of the program, also those that others wrote.</summary>
    public void DeleteAll() => Store.DeleteAll();

    public bool HasKey<T>(string key) => Store.Has(Encrypt(key));

    public void ForceSave() => Store.Save();

    // The same key always gives the same cipher text, so an entry is found again.
    private string Encrypt(string key) => Convert.ToBase64String(_cryptoProvider.EncryptString(key));
}
