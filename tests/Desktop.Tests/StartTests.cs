namespace Twinsight.Desktop.Tests;

public sealed class StartTests
{
    /// <summary>The JSON types are prepared on another thread. An error there would go unnoticed, and the remaining types would not be prepared.</summary>
    [Fact]
    public void All_listed_json_types_can_be_prepared_in_advance()
    {
        JsonFormat.Prepare(Start.FirstRecords);
        JsonFormat.WarmUp([.. Start.FirstRecords, .. Start.LaterRecords]);
        AssetPackage.WarmUp(Start.PackedRecords);
    }
}
