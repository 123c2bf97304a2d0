/*
 * Tests the files offered for the pictures that are built up piece by piece: a bundle for each
 * picture and a list of them with versions. The fixture has two scenes, "meadow" with number 2 and
 * "zoo" with number 1, so the order of numbers is the reverse of the order of names. Open creates
 * new content for each call, and List reads the list out of its package, so tests can compare the
 * state before and after a change.
 */
using System.IO.Compression;
using System.Text;
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Tests.Levels;

namespace Twinsight.Workshop.Tests.Catalogue;

public sealed class PictureContentTests : IDisposable
{
    private readonly SceneFolder _folder = new("""<scene number="2"><piece step="1" o="ball" x="500" y="900"/></scene>""");

    public PictureContentTests()
    {
        string first = Directory.CreateDirectory(Path.Combine(_folder.Root, "zoo")).FullName;
        File.WriteAllText(Path.Combine(first, "scene.xml"), """<scene number="1"><piece step="1" o="ball" x="500" y="900"/></scene>""");
        // The scene in "zoo" uses the ball too and needs the drawing in its own folder.
        File.Copy(Path.Combine(_folder.Root, "meadow", "ball.svg"), Path.Combine(first, "ball.svg"));
    }

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void All_listed_files_exist_and_no_others()
    {
        var content = Open();
        Assert.Contains("versions/2.7.0/levels_art.qvr.version", content.Paths);
        Assert.All(content.Paths, path => Assert.NotEmpty(content.Read(path)!));
        // Among the refused paths, "02" is another spelling of an existing number, 3 has no scene,
        // and picture 1 is asked for with a wrong ending. Each gives null.
        Assert.All(["", "paintpairs/0/3/level.bundle", "paintpairs/0/02/level.bundle", "paintpairs/0/../level.bundle", "paintpairs/0/1/level.zip",
            "levels_art"], path => Assert.Null(content.Read(path)));

        // Number 2 belongs to "meadow", so the template in the bundle must carry that name.
        using var bundle = new ZipArchive(new MemoryStream(content.Read("paintpairs/0/2/level.bundle")!));
        using var tree = new StreamReader(bundle.GetEntry("template.json")!.Open());
        Assert.StartsWith("""{"name":"meadow",""", tree.ReadToEnd());
        Assert.NotNull(bundle.GetEntry("images/ball.png"));
    }

    [Fact]
    public void The_list_omits_the_first_picture_and_has_new_versions_for_changed_ones()
    {
        string before = List();
        // The pattern allows a single entry, so picture 1 must be absent from the list.
        Assert.Matches("""^{"levels":\[{"url":"/paintpairs/0/2/level","v":[0-9]+}]}$""", before);
        Assert.Equal(before, List());
        // The new drawing changes the version number within the list, while the unchanged folder
        // above gave the same text twice.
        _folder.WriteBall("#4d8c8a");
        Assert.NotEqual(before, List());
    }

    [Fact]
    public void Two_pictures_with_the_same_number_are_an_error()
    {
        // Now both scenes have the number 1. "meadow" comes first and takes it, so "zoo" is
        // expected to have 2, and the error names it.
        _folder.WriteScene("""<scene number="1"><piece step="1" o="ball" x="500" y="900"/></scene>""");
        Assert.Contains("'zoo' has the number 1 instead of 2", Assert.Throws<InvalidDataException>(() => Open().List).Message);
    }

    private PictureContent Open() => new(_folder.Root, new LevelBuilder(Path.Combine(_folder.Root, "cache")));

    private string List()
    {
        using var package = new QVRPackageParser();
        Assert.True(package.Initialize(Open().Read("versions/2.7.0/levels_art.qvr")!));
        return Encoding.UTF8.GetString(package.ResourceBytes("levels_art")!);
    }
}
