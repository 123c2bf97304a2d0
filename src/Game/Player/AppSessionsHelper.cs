namespace Twinsight.Game;

/// <summary>Knows how long the player has been playing.</summary>
public sealed class AppSessionsHelper(IDataService data)
{
    internal const string FirstSessionKey = "FirstSessionTime";

    /// <summary>Whole days since the first session.</summary>
    public int DaysFromFirstSession
    {
        get
        {
            var now = DateHelper.Now;
            return (int)MathF.Floor((float)(now - data.GetDate(FirstSessionKey, now)).TotalDays);
        }
    }
}
