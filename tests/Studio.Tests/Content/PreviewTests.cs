/*
 * Tests how level previews are packed into packages and how ImageUtility makes, sorts and renames
 * them. All work happens in the subfolder "data" of a temporary folder, so that a file written one
 * level too high still lands where AllFiles finds it and Dispose deletes it. Add writes the input
 * files, mostly with a text that identifies them in place of a picture.
 */
using Twinsight.Game;
using static Twinsight.Studio.Tests.Content.PublishedLevel;

namespace Twinsight.Studio.Tests.Content;

public sealed class PreviewTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("previews-").FullName;

    private string Folder => Path.Combine(_root, "data");

    public void Dispose() => Directory.Delete(_root, recursive: true);

    [Fact]
    public void Thirty_seven_previews_fill_three_packages_that_the_game_can_read()
    {
        // The numbers spread the levels over three folders: level_1 is in 1, level_2 in 2 and
        // level_3 in 0. Each file contains its own address, which later proves that the right
        // content is stored under each name.
        string[] urls = [.. Enumerable.Range(1, 37).Select(i => $"/lc/{i % 3}/level_{i}")];
        foreach (string url in urls) Add(url[1..] + ".jpg", url);
        Add("../secret.jpg", "not to be packed");
        // Files left by an earlier run must not be packed.
        Add("Packs/preview2/old.jpg", "old");
        // Two levels that can't be packed stand after the third, so the list has 39 entries. They
        // must neither leave gaps nor change the order of the other 37.
        var list = new Levels
        {
            levels = [.. urls.Take(3).Append("/lc/missing").Append("/../secret").Concat(urls.Skip(3)).Select(url => new Level(url, false, 1))]
        };

        var packer = new ImagesPacker(Folder, AppContext.BaseDirectory);
        Assert.False(packer.Pack(list));
        var packages = new QvrResourceManager();
        var packs = new RuntimeJsonProvider().FromJson<PreviewPacksInfo>(
            packages.GetResourceString(Path.Combine(packer.OutputPath, "preview_packs.qvr"), "preview_packs"))!.Packs;
        // The counts add up to the 37 valid levels: 16 + 20 + 1.
        Assert.Equal([("preview0", 16), ("preview1", 20), ("preview2", 1)], packs.Select(pack => (pack.Name, pack.Levels.Count)));
        Assert.Equal(urls, packs.SelectMany(pack => pack.Levels));
        foreach (var pack in packs)
            foreach (string url in pack.Levels) Assert.Equal(url, packages.GetResourceString(Path.Combine(packer.OutputPath, pack.Name + ".qvr"), url[1..]));
        Assert.Null(packages.GetResourceBytes(Path.Combine(packer.OutputPath, "preview2.qvr"), "old"));
        Assert.DoesNotContain(Directory.GetFiles(packer.InputPath, "*", SearchOption.AllDirectories), file => file.Contains("secret"));
        Assert.Empty(Directory.GetDirectories(packer.OutputPath));
    }

    [Fact]
    public void A_background_becomes_a_preview_and_archives_cannot_access_other_files()
    {
        Add("lc/12/level_7.zip", Pack(Background("ground"), Difference("hat")));
        Add("sm/escapes.zip", PackFiles(("../../escaped.jpg", [1]), ("level.json", [])));
        Add("sm/steals.zip", PackFiles(("level.json", """{"skins":{"slots":[{"name":"../../../secret","layer":"standart"}]}}"""u8.ToArray())));
        Add("secret.jpg", "stays");
        ImageUtility.GetImages(Folder);
        // The list is exact: only the first archive yields a preview, with each slash of its path
        // turned into a plus sign, and an escaped.jpg anywhere below the root would show up here.
        Assert.Equal(["lc/12/level_7.zip", "preview/lc+12+level_7.jpg", "secret.jpg", "sm/escapes.zip", "sm/steals.zip"], AllFiles());
        Assert.Empty(Directory.GetDirectories(Path.Combine(Folder, "lc", "12")));

        // Turns the plus signs back into folders, so lc+12+level_7.jpg ends up in lc/12.
        ImageUtility.MovePreviewToFolders(Path.Combine(Folder, "preview"));
        Assert.Contains("preview/lc/12/level_7.jpg", AllFiles());
    }

    [Fact]
    public void Previews_with_equal_names_are_all_kept_and_none_leaves_its_folder()
    {
        foreach (string name in new[] { "a+x.jpg", "b+x.jpg", "..+..+y.jpg" }) Add(name, name);
        ImageUtility.MovePreviewToFolders(Folder);
        // The third name would become ../../y.jpg, outside the folder, so it has to stay where it
        // is.
        Assert.Equal(["..+..+y.jpg", "a/x.jpg", "b/x.jpg"], AllFiles());
        // Restores the flat names, since RenamePreviews is to start from the same three files.
        foreach (string name in new[] { "a+x.jpg", "b+x.jpg" }) File.Move(Path.Combine(Folder, name.Replace('+', '/')), Path.Combine(Folder, name));
        ImageUtility.RenamePreviews(Folder);
        // Only the part after the last plus sign is kept, so both x.jpg files meet in one folder
        // and the second gets an underscore.
        Assert.Equal(["common/x.jpg", "common/x_.jpg", "common/y.jpg"], AllFiles());
    }

    private string[] AllFiles()
    {
        // Searches from the root but gives paths relative to the data folder, so a file that got
        // out of it appears with a leading "../".
        string[] files = [.. Directory.GetFiles(_root, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(Folder, file).Replace('\\', '/'))];
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    private void Add(string path, string text) => Add(path, System.Text.Encoding.UTF8.GetBytes(text));

    private void Add(string path, byte[] bytes) => Files.Replace(Path.GetFullPath(Path.Combine(Folder, path)), bytes);
}
