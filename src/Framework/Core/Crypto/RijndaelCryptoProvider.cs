namespace Quorvane.Crypto;

/// <summary>Encrypts with Rijndael, which at its block size of 128 bits is AES: both read each other's data.</summary>
public sealed class RijndaelCryptoProvider : AesCryptoProvider
{
    public RijndaelCryptoProvider(string password) : base(password) { }

    public RijndaelCryptoProvider(string password, byte[] salt) : base(password, salt) { }
}
