/*
 * Builds small zip archives in a temporary directory and checks what ZipFolder.Unpack writes or
 * refuses. Pack gives each file entry its own name as content, so the text of an unpacked file
 * tells which entry it came from. The archive and the target folder share one root, which Dispose
 * deletes after each test.
 */
using System.IO.Compression;

namespace Twinsight.Framework.Tests.Net;

public sealed class ZipFolderTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("twinsight-zip").FullName;

    private string Archive => Path.Combine(_root, "level.zip");

    private string Folder => Path.Combine(_root, "data", "level");

    public void Dispose() => Directory.Delete(_root, recursive: true);

    [Fact]
    public void Unpacking_an_archive_keeps_its_folders_and_replaces_existing_files()
    {
        Pack("images/", "images/owl.png", "level.json");
        // The existing file is 100 bytes, longer than the new content of 10, so leftover bytes
        // would show if the file were not cut to length.
        Files.Replace(Path.Combine(Folder, "level.json"), new byte[100]);
        ZipFolder.Unpack(Archive, Folder);
        ZipFolder.Unpack(Archive, Folder);
        Assert.Equal("images/owl.png", File.ReadAllText(Path.Combine(Folder, "images", "owl.png")));
        Assert.Equal("level.json", File.ReadAllText(Path.Combine(Folder, "level.json")));
    }

    [Theory]
    [InlineData("../outside.txt")]
    [InlineData("images/../../outside.txt")]
    [InlineData("..\\outside.txt")]
    [InlineData("/outside.txt")]
    [InlineData("C:\\outside.txt")]
    public void An_archive_with_a_path_outside_the_folder_is_rejected_as_a_whole(string name)
    {
        Pack("level.json", name);
        Assert.Throws<InvalidDataException>(() => ZipFolder.Unpack(Archive, Folder));
        // Only the archive may remain, so level.json, packed before the bad name, must not have
        // been written either.
        Assert.Equal([Archive], Directory.GetFiles(_root, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void An_incomplete_archive_is_rejected()
    {
        Pack("level.json", "images/owl.png");
        // A zip file ends with its directory of entries, so cutting 40 bytes off the end makes it
        // unreadable.
        File.WriteAllBytes(Archive, File.ReadAllBytes(Archive)[..^40]);
        Assert.Throws<InvalidDataException>(() => ZipFolder.Unpack(Archive, Folder));
    }

    private void Pack(params string[] names)
    {
        using var zip = ZipFile.Open(Archive, ZipArchiveMode.Create);
        foreach (string name in names)
        {
            using var entry = new StreamWriter(zip.CreateEntry(name).Open());
            if (!name.EndsWith('/')) entry.Write(name);
        }
    }
}
