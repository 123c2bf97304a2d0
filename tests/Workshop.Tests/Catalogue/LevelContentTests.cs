/*
 * Tests the files that a content server offers for the levels of a catalogue: level archives,
 * lists, their versions and packages of previews. The fixture has one drawn scene, "meadow", which
 * the catalogue uses by day, at night and mirrored. Open creates new content for each call, so a
 * change on disk between two calls is seen. Text reads one asset out of a package as the game
 * would.
 */
using System.Text;
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Tests.Levels;

namespace Twinsight.Workshop.Tests.Catalogue;

public sealed class LevelContentTests : IDisposable
{
    private readonly SceneFolder _folder = new($"""
        <scene hour="day"><hour name="night"/>{SceneFolder.Ground}
          <diff name="ball_1" side="A" kind="missing"><put o="ball" x="300" y="400"/></diff>
          <diff name="ball_2" at="night" side="A" kind="missing"><put o="ball" x="900" y="400"/></diff>
        </scene>
        """);

    /// <summary>
    /// Each variant of the scene is in a different part of the catalogue, so a test can tell from
    /// the address which part a list was made from. The ladder contains a comment, which the reader
    /// of the catalogue must accept.
    /// </summary>
    public LevelContentTests() => File.WriteAllText(Path.Combine(_folder.Root, LevelCatalogue.FileName), """
        {
          "Tutorial": { "Name": "meadow", "Difficulty": "Easy", "Differences": 1, "Seconds": 60, "First": "ball_1", "Zoomed": "ball_1" },
          "Premium": [{ "Name": "meadow-mirrored", "Difficulty": "Medium", "Differences": 1, "Seconds": 60 }],
          "Ladder": [
            // Stage 1
            { "Name": "meadow-night", "Difficulty": "Hard", "Differences": 1, "Seconds": 90 }
          ]
        }
        """);

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void All_listed_files_exist_and_no_others()
    {
        var content = Open();
        string[] paths = [.. content.Paths];
        Assert.Contains("levels/meadow.zip", paths);
        Assert.Contains("levels/meadow-mirrored.zip", paths);
        Assert.Contains("versions/2.7.0/levels_prem.qvr.version", paths);
        // Every path that is offered must also be readable and not empty.
        Assert.All(paths, path => Assert.NotEmpty(content.Read(path)!));
        // The unknown paths include a folder, a step to the parent folder, a level that is not in
        // the catalogue, a second package although one holds all three levels, and a preview path
        // without colour or grey. All give null and no exception.
        Assert.All(["", "levels/", "levels/../meadow.zip", "levels/wood.zip", "previews/color/prints1.qvr", "previews/prints0.qvr", "levels_main.json"],
            path => Assert.Null(content.Read(path)));
    }

    [Fact]
    public void The_list_of_levels_has_the_fields_that_the_game_needs()
    {
        // The only entry comes from the ladder; the anchors of the pattern rule out the tutorial
        // and premium levels. Difficulty Hard becomes "h", the number of differences "o" and the
        // seconds "t". The version "v" depends on the drawing, so any number is accepted.
        Assert.Matches("""^{"levels":\[{"url":"/levels/meadow-night","v":[0-9]+,"d":"h","o":1,"t":90}]}$""",
            Text("versions/2.7.0/levels_main.qvr", "levels_main"));
        // Players in some test groups look for more differences.
        Assert.Contains("""o":3,"t":90,"g":"1,1,1"}""", Text("ab_tests/ab_dynamicdiff/ab_dynamicdiff_2/levels_main.qvr", "levels_main"));
        Assert.Contains("""{"url":"/levels/meadow-mirrored",""", Text("versions/2.7.0/levels_prem.qvr", "levels_prem"));
        // The pack lists the tutorial first, then the ladder, then the premium levels.
        Assert.Equal("""{"NamesOfLocalPacks":["prints0"],"Packs":[{"Name":"prints0","Levels":["/levels/meadow","/levels/meadow-night","/levels/meadow-mirrored"]}]}""",
            Text("previews/gray/preview_packs.qvr", "preview_packs"));
    }

    [Fact]
    public void A_list_shipped_with_the_program_is_not_created_again()
    {
        Directory.CreateDirectory(Path.Combine(_folder.Root, LevelLists.Folder));
        // The text is not even JSON, which shows that the file is passed on as it is.
        File.WriteAllText(Path.Combine(_folder.Root, LevelLists.Folder, "LevelsJson12Diff.json"), "as it came");
        Assert.Equal("as it came", Text("versions/2.7.0/levels_main.qvr", "levels_main"));
    }

    [Fact]
    public void Changing_a_drawing_changes_the_versions_of_its_levels_and_of_the_list()
    {
        const string path = "versions/2.7.0/levels_main.qvr", version = path + ".version";
        string list = Text(path, "levels_main");
        byte[] before = Open().Read(version)!;
        // A version is a positive whole number in ASCII digits.
        Assert.True(int.Parse(Encoding.ASCII.GetString(before)) > 0);
        // New content for an unchanged folder must give the same version, or players would load
        // everything again.
        Assert.Equal(before, Open().Read(version));
        _folder.WriteBall("#4d8c8a");
        Assert.NotEqual(before, Open().Read(version));
        // The list changes as well because it contains the version of each level.
        Assert.NotEqual(list, Text(path, "levels_main"));
    }

    [Fact]
    public void A_package_contains_the_previews_of_its_levels_in_colour_or_grey()
    {
        byte[] Picture(string path)
        {
            using var package = new QVRPackageParser();
            Assert.True(package.Initialize(Open().Read(path)!));
            return package.ResourceBytes("levels/meadow")!;
        }

        byte[] colour = Picture("previews/color/prints0.qvr");
        Assert.Equal(LevelPreview.Size, SKBitmap.Decode(colour).Width);
        // The grey package must hold exactly the bytes that the conversion of the coloured preview
        // gives.
        Assert.Equal(LevelPreview.ConvertToGrey(colour), Picture("previews/gray/prints0.qvr"));
    }

    /// <summary>
    /// The cache lies in the temporary folder and is shared by all content opened in one test, so
    /// levels need not be painted again for each call.
    /// </summary>
    private LevelContent Open() => new(_folder.Root, new LevelBuilder(Path.Combine(_folder.Root, "cache")));

    private string Text(string path, string asset)
    {
        using var package = new QVRPackageParser();
        Assert.True(package.Initialize(Open().Read(path)!));
        return Encoding.UTF8.GetString(package.ResourceBytes(asset)!);
    }
}
