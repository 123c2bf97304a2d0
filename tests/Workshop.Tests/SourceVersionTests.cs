/*
 * Hashes the source files on disk and looks for each hash in the metadata that the build stored in
 * the Workshop assembly. Sources edited after the last build make it fail until they are built
 * again.
 */
using System.Reflection;
using System.Security.Cryptography;

namespace Twinsight.Workshop.Tests;

public sealed class SourceVersionTests
{
    [Theory]
    [InlineData("Levels")]
    [InlineData("Sound")]
    public void The_build_records_the_hash_of_every_source_file(string kind)
    {
        // Two steps up from art/sound lead to the root of the repository.
        string sources = Path.Combine(Path.GetDirectoryName(Path.GetDirectoryName(Sound.ScoreFolder.Real()))!, "src", "Workshop", kind);
        string noted = typeof(LevelBuilder).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(a => a.Key == kind).Value!;
        string[] files = Directory.GetFiles(sources, "*.cs", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        Assert.All(files, file => Assert.Contains(Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file))), noted));
    }
}
