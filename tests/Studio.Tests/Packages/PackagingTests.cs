/*
 * Runs the real packer on a small folder of data and reads the result back with the parser that
 * the game uses. The constructor writes the data into a temporary folder, each test packs it into
 * Output, and Dispose deletes everything. The failing cases check the message or exit code and
 * also that no package is left behind.
 */
namespace Twinsight.Studio.Tests.Packages;

/// <summary>Tests packing a folder of data and reading the package.</summary>
public sealed class PackagingTests : IDisposable
{
    /// <summary>
    /// The prefix ends with a space, so all paths given to the packer contain one.
    /// </summary>
    private readonly string _root = Directory.CreateTempSubdirectory("packing ").FullName;

    public PackagingTests()
    {
        Add("catalogue.json", "{}");
        Add("a.json.json", "an ending within the name");
        Add(".hidden", "counted, not packed");
        Add("lc/12/level_7.jpg", "picture");
    }

    /// <summary>
    /// The name of this folder becomes the name of the package, and its spaces must survive the
    /// call of the tool.
    /// </summary>
    private string Data => Path.Combine(_root, "My qvrpacker Data");

    private string Output => Path.Combine(_root, "out");

    public void Dispose() => Directory.Delete(_root, recursive: true);

    [Fact]
    public void The_packer_finds_its_tool_and_the_game_can_read_the_package()
    {
        var packer = new QVRDataPacker(new RuntimeJsonProvider());
        Assert.True(packer.PackData(AppContext.BaseDirectory, Data, Output, out string message), message);
        using var package = new QVRPackageParser();
        Assert.True(package.Initialize(Path.Combine(Output, "My qvrpacker Data.qvr")));
        // A resource is named by its path without the last extension only, so a.json.json is read
        // as "a.json".
        foreach (var (name, file) in new[] { ("catalogue", "catalogue.json"), ("a.json", "a.json.json"), ("lc/12/level_7", "lc/12/level_7.jpg") })
            Assert.Equal(File.ReadAllBytes(Path.Combine(Data, file)), package.ResourceBytes(name));
        // A category counts the files directly in its folder. The root has 3 with .hidden, "lc"
        // has 0 because it holds only a folder, "lc/12" has 1, and -1 means that there is no such
        // category.
        Assert.Equal([3, 0, 1, -1], new[] { "", "lc", "lc/12", "lc/13" }.Select(name => package.CategoryCount(HashValue.Hash(name))));
    }

    [Fact]
    public void A_failed_packing_returns_the_reason()
    {
        // Without their extensions, catalogue.txt and catalogue.json would both be "catalogue", so
        // the packer must refuse them.
        Add("catalogue.txt", "the same name to a reader");
        var packer = new QVRDataPacker(new RuntimeJsonProvider());
        Assert.False(packer.PackData(AppContext.BaseDirectory, Data, Output, out string message));
        Assert.Contains("catalogue", message);
        Assert.False(Directory.Exists(Output));
        string folder = Directory.CreateDirectory(Path.Combine(_root, "qvrpacker")).FullName;
        Assert.False(packer.PackData(folder, Data, Output, out message));
        Assert.Equal("Can't Find QvrPacker", message);
        // A file with the right name that is no program gets past the search and fails only at the
        // start, which gives a different message.
        File.WriteAllText(Path.Combine(folder, "qvrpacker.txt"), "no program");
        Assert.False(packer.PackData(folder, Data, Output, out message));
        Assert.Contains("can't be started", message);
    }

    /// <summary>
    /// The first case leaves the data folder through the path of a resource, the second leaves the
    /// output folder through the name of the package.
    /// </summary>
    [Theory]
    [InlineData("/../secret", "a")]
    [InlineData("/catalogue.json", "../a")]
    public void A_description_may_name_only_files_in_its_own_folders(string path, string package)
    {
        // The file really exists beside the data folder, so the refusal cannot be due to a missing
        // file.
        Add("../secret", "secret");
        string description = Path.Combine(_root, "description.json");
        File.WriteAllText(description,
            new RuntimeJsonProvider().ToJson(new QvrContentData { package_name = package, resources = [new QvrContentResource { name = "a", path = path }] }));
        Assert.Equal(1, PackageCommand.Run(["-i", Data, "-o", Output, "-c", description]));
        // Searches the whole temporary folder, because "../a" would put the package beside Output
        // and not in it.
        Assert.Empty(Directory.GetFiles(_root, "*.qvr", SearchOption.AllDirectories));
    }

    private void Add(string path, string text)
    {
        string file = Path.Combine(Data, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
