using System.Text;

namespace Quorvane.Crypto;

/// <summary>Passes everything through as it is, for stores that need no secrecy.</summary>
public sealed class MockCryptoProvider : ICryptoProvider
{
    public byte[] EncryptString(string str) => Encoding.UTF8.GetBytes(str);

    public byte[] EncryptBytes(byte[] clearBytes) => clearBytes;

    public string DecryptString(byte[] cipherBytes) => Encoding.UTF8.GetString(cipherBytes);

    public byte[] DecryptBytes(byte[] cipherBytes) => cipherBytes;

    public string GetEncryptedString(string clearString) => clearString;

    public string GetDecryptedString(string cipherString) => cipherString;
}
