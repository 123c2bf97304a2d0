namespace Twinsight.Desktop;

/// <summary>The addresses of the game's servers. An empty address stands for the server inside the program.</summary>
/// <param name="Assets">The address for fonts and pictures, such as "https://assets.example/api/v1/".</param>
/// <param name="Content">The address for levels and their lists, such as "https://levels.example/twinsight/".</param>
/// <param name="Features">The common address for awards, events, goals and the tournament.</param>
internal sealed record ServerAddresses(string Assets = "", string Content = "", string Features = "");
