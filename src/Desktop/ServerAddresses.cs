namespace Twinsight.Desktop;

/// <summary>Where the game's servers are.</summary>
/// <param name="Assets">The asset server's address, such as "https://assets.example/api/v1/"; empty for the one that runs inside the program.</param>
internal sealed record ServerAddresses(string Assets = "");
