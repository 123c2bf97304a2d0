using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;
using Scene = Twinsight.Workshop.Levels.Scene;

namespace Twinsight.Features.Tests.TodaysGoals;

public sealed class SecretPictureTests
{
    [Fact]
    public void Every_day_has_a_picture_of_its_own()
    {
        string pictures = Path.Combine(AppContext.BaseDirectory, "levels");
        var secret = new GoalLevels(pictures);
        LevelSource[] month = [.. GoalLevels.AddressesOf(1)
            .Select(address => secret.Find(address[(GoalLevels.Folder.Length + 1)..]) ?? throw new InvalidDataException($"there is no {address}"))];
        Assert.Equal(month.Length, month.DistinctBy(level => (level.Picture, level.Seed)).Count());
        Assert.All(month, level => Assert.Equal(12, Scene.Read(level).Differences.Count));
        Assert.All(["", "1", "0/1", "1/0", "1/31", "121/1", "1/1/1", "../1"], name => Assert.Null(secret.Find(name)));
    }
}
