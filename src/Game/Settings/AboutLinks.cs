namespace Twinsight.Game;

/// <summary>The addresses of the links in the About window. Links without an address are hidden; terms and policy then use built-in texts.</summary>
public sealed record AboutLinks(
    string MoreGames = "", string Site = "", string Social = "", string Terms = "", string PrivacyPolicy = "", string Licenses = "");
