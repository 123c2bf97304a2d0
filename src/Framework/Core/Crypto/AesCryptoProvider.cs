using System.Security.Cryptography;

namespace Quorvane.Crypto;

/// <summary>Encrypts with AES: a key of 256 bits, blocks chained, the last one padded.</summary>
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
