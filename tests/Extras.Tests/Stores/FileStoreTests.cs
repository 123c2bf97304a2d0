/*
 * Puts several kinds of key-value store through the same write, read and delete steps, and checks
 * failures of the file stores. Create builds a store by the name of its kind; calling it again
 * gives a new instance over the same place, so values have to come from storage and not from the
 * memory of the first one. The game provides the data folder below which the files are written.
 * The last test covers FileBinaryDataProvider, which stores raw bytes and reports failed
 * operations with false.
 */
using Quorvane.Crypto;

namespace Twinsight.Extras.Tests;

public sealed class FileStoreTests : IDisposable
{
    private static readonly RuntimeJsonProvider Json = new();
    private static readonly AesCryptoProvider Crypto = new("password");

    private readonly Headless _game = new();

    /// <summary>
    /// None of these nested folders exists at first, so a store has to create the whole path when
    /// it writes.
    /// </summary>
    private string Folder => Path.Combine(_game.App.Files.DataFolder, "not", "made", "yet");

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// A name added here needs its own arm in Create, because unmatched names get the preferences
    /// store.
    /// </summary>
    public static TheoryData<string> Stores => ["binary", "compressed", "encrypted", "encrypted preferences"];

    [Theory]
    [MemberData(nameof(Stores))]
    public void Stored_values_are_read_back(string kind)
    {
        var store = Create(kind);
        // A key that was never stored gives the default passed in.
        Assert.Equal(7, store.GetValue("number", 7));
        store.SetValue("number", 8.5);
        store.SetValue("list", new List<string> { "Größe", "x" });
        store.SetValue("bytes", new byte[] { 1, 2, 3, 4, 5 });
        // The second value is shorter than the first, so bytes left over from the five would show
        // when it is read back.
        store.SetValue("bytes", new byte[] { 9 });
        store.SetValue("text", "long ago");
        store.SetValue("text", "");

        store = Create(kind);
        Assert.Equal(8.5, store.GetValue("number", 0.0));
        Assert.Equal(["Größe", "x"], store.GetValue("list", new List<string>()));
        Assert.Equal([9], store.GetValue("bytes", Array.Empty<byte>()));
        Assert.Equal("", store.GetValue("text", ""));

        store.Delete<double>("number");
        // An empty text counts as a stored value, and deleting one key leaves the others alone.
        Assert.Equal((false, true), (store.HasKey<double>("number"), store.HasKey<string>("text")));
        store.DeleteAll();
        Assert.False(store.HasKey<string>("text"));
    }

    [Fact]
    public void Encrypted_values_are_not_readable_on_disk_and_a_wrong_password_is_an_error()
    {
        var store = Create("encrypted");
        store.SetValue("k", "open sesame");
        var file = Path.Combine(Folder, "k.dat");
        Assert.DoesNotContain("sesame", File.ReadAllText(file));
        // A wrong password must throw; returning the default would look like a value that was
        // never saved.
        Assert.ThrowsAny<Exception>(() => new EncryptedFileDataProvider(Json, new AesCryptoProvider("guess"), Folder, "dat").GetValue("k", ""));

        var folder = _game.App.Files.PackagedFolder;
        // Saving to the packaged folder is accepted without an exception, but leaves no file
        // there.
        new EncryptedFileDataProvider(Json, Crypto, folder, "").SetValue("packaged", "new");
        Assert.False(File.Exists(Path.Combine(folder, "packaged")));
    }

    [Fact]
    public void A_value_that_cannot_be_written_keeps_the_old_one_and_an_unreadable_file_gives_the_default()
    {
        var store = Create("binary");
        store.SetValue("k", 5);
        using var log = new LogLines();
        // A delegate cannot be serialized. The error is logged and not thrown, and 5 has to
        // survive, so the old file may be replaced only once the new value has been serialized.
        store.SetValue<Action>("k", () => { });
        Assert.Equal(5, store.GetValue("k", 0));
        // The binary store names the file after the key, without an extension. The broken content
        // leads to the default 0 and the second logged error.
        File.WriteAllText(Path.Combine(Folder, "k"), "{");
        Assert.Equal(0, store.GetValue("k", 0));
        Assert.Collection(log.Errors,
            first => Assert.StartsWith("Failed to serialize. Reason: ", first),
            second => Assert.StartsWith("Failed to deserialize. Reason: ", second));
    }

    [Fact]
    public void Byte_files_are_stored_only_in_the_folder_of_their_kind()
    {
        var store = new FileBinaryDataProvider(FileDataType.GameSave, "sub");
        Assert.False(store.GetData("k", out _));
        Assert.True(store.SaveData("k", [1, 2]));
        Assert.True(store.GetData("k", out var data));
        Assert.Equal([1, 2], data);
        Assert.Equal(Path.Combine(ApplicationUtils.SaveDirectory, "sub", "k"), store.GetSaveKey("k"));
        // This key would lead out of "sub", so it is refused with false and without an exception.
        Assert.False(store.SaveData("../k", [1]));
        Assert.True(store.RemoveData("k"));
        // Removing a key that is already gone counts as success.
        Assert.True(store.RemoveData("k"));
        Assert.Equal("There is no save path for type: 9", Assert.Throws<ArgumentException>(() => new FileBinaryDataProvider((FileDataType)9, "")).Message);
    }

    private IDataProvider Create(string kind) => kind switch
    {
        "binary" => new BinaryFileDataProvider(Folder),
        "compressed" => new CompressedBinaryFileDataProvider(Folder),
        "encrypted" => new EncryptedFileDataProvider(Json, Crypto, Folder, "dat"),
        _ => new EncryptedPrefsDataProvider(Json, Crypto),
    };
}
