namespace Twinsight.Game;

/// <summary>Returns the short names used in analytics; an empty string for unknown values.</summary>
public static class StringHelper
{
    public static string GetModeString(GameModeType mode) => GameMode.Of(mode).ShortName;

    public static string GetDifficyltyString(Level? level) => level?.d switch
    {
        "e" => "easy",
        "m" => "medium",
        "h" => "hard",
        _ => "",
    };

    public static string GetNetworkString(Reachability networkReachability) => networkReachability switch
    {
        Reachability.None => "no_internet",
        Reachability.MobileData => "3g",
        Reachability.LocalNetwork => "wifi",
        _ => "",
    };
}
