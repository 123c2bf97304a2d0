namespace Twinsight.Framework.Net.Qgas;

/// <summary>Says which asset server the game uses.</summary>
public static class QgasExtensions
{
    /// <summary>
    /// The server's base address, ending in "/api/v1/". The program sets it when it starts: to the configured server,
    /// else to the one that runs inside it.
    /// </summary>
    public static string ProductionLink { get; set; } = "";

    public static void UpdateLink(QGASServerLink serverLink) => serverLink.SetLink(ProductionLink);
}
