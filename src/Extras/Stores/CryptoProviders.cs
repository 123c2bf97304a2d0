using System.Security.Cryptography;
using System.Text;

namespace Quorvane.Crypto;

/// <summary>Encrypts and decrypts saved data.</summary>
public interface ICryptoProvider
{
    byte[] EncryptString(string str);

    byte[] EncryptBytes(byte[] clearBytes);

    string DecryptString(byte[] cipherBytes);

    byte[] DecryptBytes(byte[] cipherBytes);

    /// <summary>Returns the encrypted text in Base64.</summary>
    string GetEncryptedString(string clearString);

    string GetDecryptedString(string cipherString);
}

/// <summary>Encrypts with a key that is derived from a password.</summary>
/// <remarks>
/// The initialization vector is derived from the password too, so equal texts give equal encrypted bytes. Data stores rely on this: they find an entry by
/// encrypting its key again.
/// </remarks>
public abstract class CryptoProviderBase : ICryptoProvider
{
    private const int Iterations = 1000;
    private const int KeyLength = 32;
    private const int IvLength = 16;

    private readonly byte[] _keyBytes;
    private readonly byte[] _iv;

    protected CryptoProviderBase(string password, byte[] salt)
    {
        if (string.IsNullOrEmpty(password)) throw new ArgumentException("null or empty password");
        if (salt is not { Length: > 0 }) throw new ArgumentException("null or empty salt");

        var derived = Rfc2898DeriveBytes.Pbkdf2(password, salt, Iterations, HashAlgorithmName.SHA1, KeyLength + IvLength);
        _keyBytes = derived[..KeyLength];
        _iv = derived[KeyLength..];
    }

    protected static byte[] DefaultSalt => "Tessel-Brook9"u8.ToArray();

    /// <summary>Returns random bytes without zeros, for use as a salt.</summary>
    public static byte[] GetSalt(byte length)
    {
        var salt = new byte[length];
        using var random = RandomNumberGenerator.Create();
        random.GetNonZeroBytes(salt);
        return salt;
    }

    public virtual byte[] EncryptString(string str)
    {
        ArgumentNullException.ThrowIfNull(str);
        return EncryptBytes(Encoding.UTF8.GetBytes(str));
    }

    public virtual byte[] EncryptBytes(byte[] clearBytes)
    {
        ThrowIfEmpty(clearBytes);
        return Encrypt(clearBytes, _keyBytes, _iv);
    }

    public virtual string DecryptString(byte[] cipherBytes) => Encoding.UTF8.GetString(DecryptBytes(cipherBytes));

    public virtual byte[] DecryptBytes(byte[] cipherBytes)
    {
        ThrowIfEmpty(cipherBytes);
        return Decrypt(cipherBytes, _keyBytes, _iv);
    }

    public virtual string GetEncryptedString(string clearString) => Convert.ToBase64String(EncryptString(clearString));

    public virtual string GetDecryptedString(string cipherString) => DecryptString(Convert.FromBase64String(cipherString));

    protected abstract byte[] Decrypt(byte[] cipherData, byte[] Key, byte[] IV);

    protected abstract byte[] Encrypt(byte[] clearData, byte[] Key, byte[] IV);

    private static void ThrowIfEmpty(byte[] data)
    {
        if (data is not { Length: > 0 }) throw new ArgumentNullException(nameof(data));
    }
}

/// <summary>Encrypts with AES-256 in CBC mode, with padding.</summary>
public class AesCryptoProvider : CryptoProviderBase
{
    public AesCryptoProvider(string password) : this(password, DefaultSalt) { }

    public AesCryptoProvider(string password, byte[] salt) : base(password, salt) { }

    protected override byte[] Decrypt(byte[] cipherData, byte[] Key, byte[] IV)
    {
        using var aes = Aes.Create();
        aes.Key = Key;
        return aes.DecryptCbc(cipherData, IV);
    }

    protected override byte[] Encrypt(byte[] clearData, byte[] Key, byte[] IV)
    {
        using var aes = Aes.Create();
        aes.Key = Key;
        return aes.EncryptCbc(clearData, IV);
    }
}

/// <summary>Encrypts with Rijndael, which is the same as AES at a block size of 128 bits: both can read each other's data.</summary>
public sealed class RijndaelCryptoProvider : AesCryptoProvider
{
    public RijndaelCryptoProvider(string password) : base(password) { }

    public RijndaelCryptoProvider(string password, byte[] salt) : base(password, salt) { }
}

/// <summary>Passes data through without encryption.</summary>
public sealed class MockCryptoProvider : ICryptoProvider
{
    public byte[] EncryptString(string str) => Encoding.UTF8.GetBytes(str);

    public byte[] EncryptBytes(byte[] clearBytes) => clearBytes;

    public string DecryptString(byte[] cipherBytes) => Encoding.UTF8.GetString(cipherBytes);

    public byte[] DecryptBytes(byte[] cipherBytes) => cipherBytes;

    public string GetEncryptedString(string clearString) => clearString;

    public string GetDecryptedString(string cipherString) => cipherString;
}
