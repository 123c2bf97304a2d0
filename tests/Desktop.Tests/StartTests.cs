namespace Twinsight.Desktop.Tests;

public sealed class StartTests
{
    /// <summary>They are learned beside the game, where nobody would hear that one can't be, and those after it would be missing.</summary>
    [Fact]
    public void What_is_read_first_can_be_learned_beforehand()
    {
        JsonFormat.Prepare(Start.FirstRecords);
        JsonFormat.Rehearse([.. Start.FirstRecords, .. Start.LaterRecords]);
        AssetPackage.Rehearse(Start.PackedRecords);
    }
}
