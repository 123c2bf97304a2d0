/*
 * Offers win counts and completion by Level or by URL and index, with a static key built from the
 * URL.
 */
namespace Twinsight.Game;

/// <summary>Remembers how often each level was won, in whatever mode.</summary>
public sealed class LevelsProgressManager(IDataService dataService, AppVersionHelper appVersionHelper)
{
    /// <summary>
    /// The URL follows the prefix without a separator: "a1" gives "Twinsight.Savea1". Another
    /// prefix would miss values stored under the old keys.
    /// </summary>
    public static string GetKey(string levelUrl) => "Twinsight.Save" + levelUrl;

    public void SetComplete(Level level) => throw new NotImplementedException();

    public int GetLevelCompleteCount(Level level) => throw new NotImplementedException();

    public int GetLevelCompleteCount(string levelUrl, int index) => throw new NotImplementedException();

    public bool IsComplete(Level level) => throw new NotImplementedException();

    public bool IsComplete(string levelUrl, int index) => throw new NotImplementedException();
}
