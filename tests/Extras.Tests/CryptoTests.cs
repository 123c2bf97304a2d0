/*
 * Compares the two password-based providers with a fixed encrypted text and with each other, then
 * checks how they refuse bad input. One provider encrypts and the other decrypts the same text, so
 * they must derive the same key.
 */
using System.Security.Cryptography;
using Quorvane.Crypto;

namespace Twinsight.Extras.Tests;

public sealed class CryptoTests
{
    [Fact]
    public void Encrypted_texts_match_those_of_other_tools_with_the_same_password()
    {
        var aes = new AesCryptoProvider("pässword");
        var rijndael = new RijndaelCryptoProvider("pässword", "Tessel-Brook9"u8.ToArray());
        Assert.Equal("f2xRf9uNlIyEPgsjsfxtaA==", aes.GetEncryptedString("Grüße"));
        Assert.Equal("Grüße", rijndael.GetDecryptedString("f2xRf9uNlIyEPgsjsfxtaA=="));
        // Padding fills the last block of 16 bytes, and input that ends on a block border gets a
        // whole extra block: 1 and 15 bytes become 16, and 16 become 32.
        Assert.Equal([16, 16, 32], new[] { 1, 15, 16 }.Select(length => aes.EncryptBytes(new byte[length]).Length));
    }

    [Fact]
    public void Wrong_passwords_and_empty_input_are_errors()
    {
        // Password and salt are both empty here, so the message also shows that the password is
        // checked first.
        Assert.Equal("null or empty password", Assert.Throws<ArgumentException>(() => new AesCryptoProvider("", [])).Message);
        Assert.Equal("null or empty salt", Assert.Throws<ArgumentException>(() => new AesCryptoProvider("a", [])).Message);
        var aes = new AesCryptoProvider("a");
        Assert.Throws<ArgumentNullException>(() => aes.EncryptString(""));
        // Encrypted data is made of whole blocks of 16 bytes, so 15 bytes cannot be decrypted.
        Assert.Throws<CryptographicException>(() => aes.DecryptBytes(new byte[15]));
        // The salt must not contain a zero byte: all 255 are counted.
        Assert.Equal(255, CryptoProviderBase.GetSalt(255).Count(b => b != 0));
        Assert.Equal("abc", new MockCryptoProvider().GetEncryptedString("abc"));
    }
}
