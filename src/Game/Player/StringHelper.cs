namespace Twinsight.Game;

/// <summary>The short names that statistics use.</summary>
public static class StringHelper
{
    public static string GetModeString(GameModeType mode) => throw new NotImplementedException();

    public static string GetDifficyltyString(Level? level) => throw new NotImplementedException();

    public static string GetNetworkString(Reachability networkReachability) => throw new NotImplementedException();
}
