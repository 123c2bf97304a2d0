namespace Twinsight.Extras.Tests;

public sealed class AssetPathTests
{
    [Fact]
    public void Settings_name_only_what_the_engine_loads()
    {
        Assert.Equal(typeof(Template), new AssetPathAttribute(typeof(Template)).TargetType);
        Assert.Throws<ArgumentException>(() => new AssetPathAttribute(typeof(string)));
    }
}
