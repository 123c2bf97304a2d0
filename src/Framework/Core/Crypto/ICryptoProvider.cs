namespace Quorvane.Crypto;

/// <summary>Encrypts and decrypts what a store keeps.</summary>
public interface ICryptoProvider
{
    byte[] EncryptString(string str);

    byte[] EncryptBytes(byte[] clearBytes);

    string DecryptString(byte[] cipherBytes);

    byte[] DecryptBytes(byte[] cipherBytes);

    /// <summary>The cipher bytes of a text as Base64.</summary>
    string GetEncryptedString(string clearString);

    string GetDecryptedString(string cipherString);
}
