using System.Security.Cryptography;
using System.Text;

namespace Twinsight.Framework.Core;

/// <summary>Computes hashes of texts and files.</summary>
public static class HashUtils
{
    /// <summary>Creates the hash algorithm for a type; an unknown type gives MD5.</summary>
    public static HashAlgorithm Create(HashAlgorithmType type) => type switch
    {
        HashAlgorithmType.SHA1 => SHA1.Create(),
        HashAlgorithmType.SHA256 => SHA256.Create(),
        HashAlgorithmType.SHA384 => SHA384.Create(),
        HashAlgorithmType.SHA512 => SHA512.Create(),
        _ => MD5.Create(),
    };

    /// <summary>Formats bytes as hex digits, optionally with a space after every fourth byte.</summary>
    public static string HashToString(byte[] array, bool isLowerCase = false, bool withSpaces = false)
    {
        var text = new StringBuilder(array.Length * 9 / 4);
        for (int i = 0; i < array.Length; i++)
        {
            text.Append(array[i].ToString(isLowerCase ? "x2" : "X2"));
            if (withSpaces && i % 4 == 3) text.Append(' ');
        }
        return text.ToString();
    }

    public static string GetHashDefaultEncoding(string source, HashAlgorithmType hashAlgorithmType) =>
        GetHash(source, Encoding.Default, hashAlgorithmType);

    public static string GetHashUtf8Encoding(string source, HashAlgorithmType hashAlgorithmType) =>
        GetHash(source, Encoding.UTF8, hashAlgorithmType);

    public static string GetHashUnicodeEncoding(string source, HashAlgorithmType hashAlgorithmType) =>
        GetHash(source, Encoding.Unicode, hashAlgorithmType);

    /// <summary>Returns the hash of each file in a folder, with null for unreadable files; null if the folder doesn't exist.</summary>
    public static byte[]?[]? GetHashAllFilesInDirectory(string path, HashAlgorithmType hashAlgorithmType) =>
        Directory.Exists(path)
            ? Array.ConvertAll(Directory.GetFiles(path), file => GetFileHash(file, hashAlgorithmType))
            : null;

    public static bool CompareFilesByHash(
        string directoryPath, string fileName0, string fileName1, HashAlgorithmType hashAlgorithmType) =>
        Directory.Exists(directoryPath) && CompareFilesByHash(
            Path.Combine(directoryPath, fileName0), Path.Combine(directoryPath, fileName1), hashAlgorithmType);

    /// <summary>Whether two files have the same content; false if one is missing or unreadable.</summary>
    public static bool CompareFilesByHash(string filePath0, string filePath1, HashAlgorithmType hashAlgorithmType) =>
        GetFileHash(filePath0, hashAlgorithmType) is { } hash0
        && GetFileHash(filePath1, hashAlgorithmType) is { } hash1
        && CompareByteHash(hash0, hash1);

    public static bool CompareByteHash(byte[] a1, byte[] a2) => a1.AsSpan().SequenceEqual(a2);

    private static string GetHash(string source, Encoding encoding, HashAlgorithmType type)
    {
        using var engine = Create(type);
        return HashToString(engine.ComputeHash(encoding.GetBytes(source)), isLowerCase: true);
    }

    private static byte[]? GetFileHash(string path, HashAlgorithmType type)
    {
        try
        {
            using var engine = Create(type);
            using var file = File.OpenRead(path);
            return engine.ComputeHash(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}

/// <summary>The hash algorithms that <see cref="HashUtils"/> supports.</summary>
public enum HashAlgorithmType { MD5, SHA1, SHA256, SHA384, SHA512 }
