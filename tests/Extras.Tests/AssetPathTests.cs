/*
 * Checks that the attribute keeps an accepted type such as Template and throws an
 * ArgumentException for string.
 */
namespace Twinsight.Extras.Tests;

public sealed class AssetPathTests
{
    [Fact]
    public void An_asset_path_accepts_only_types_that_the_engine_loads()
    {
        Assert.Equal(typeof(Template), new AssetPathAttribute(typeof(Template)).TargetType);
        Assert.Throws<ArgumentException>(() => new AssetPathAttribute(typeof(string)));
    }
}
