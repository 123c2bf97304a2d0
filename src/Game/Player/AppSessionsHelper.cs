namespace Twinsight.Game;

/// <summary>Computes how long ago the player started playing.</summary>
public sealed class AppSessionsHelper(IDataService dataService)
{
    internal const string FirstSessionKey = "FirstSessionTime";

    /// <summary>The number of full days since the first session.</summary>
    public int DaysFromFirstSession
    {
        get
        {
            var now = DateHelper.Now;
            return (int)MathF.Floor((float)(now - dataService.GetDate(FirstSessionKey, now)).TotalDays);
        }
    }
}
