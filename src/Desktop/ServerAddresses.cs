namespace Twinsight.Desktop;

/// <summary>Where the game's servers are. An empty address stands for the one that runs inside the program.</summary>
/// <param name="Assets">Such as "https://assets.example/api/v1/".</param>
/// <param name="Content">Where the levels and their lists are, such as "https://levels.example/twinsight/".</param>
/// <param name="Features">Below which awards, events, goals and the tournament have their servers.</param>
internal sealed record ServerAddresses(string Assets = "", string Content = "", string Features = "");
