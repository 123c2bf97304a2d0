namespace Twinsight.Game;

/// <summary>Where the window leads to. What has no address is not offered; terms and policy then are those that the game brings along.</summary>
public sealed record AboutLinks(
    string MoreGames = "", string Site = "", string Social = "", string Terms = "", string PrivacyPolicy = "", string Licenses = "");
