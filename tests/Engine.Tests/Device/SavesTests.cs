namespace Twinsight.Engine.Tests.Device;

public sealed class SavesTests
{
    [Fact]
    public void What_was_never_saved_can_be_deleted()
    {
        using var game = new Headless();
        game.App.Saves.Delete(Path.Combine(game.App.Files.DataFolder, "save", "level"));
        Assert.True(game.App.Saves.Finish());
    }
}
