namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Knows what lies about in every place and belongs to none. Players soon look for it first, whichever of its drawings it is.</summary>
internal static class Kin
{
    // Players take all in a line for the same thing.
    private static readonly string[][] Everywhere =
    [
        ["airship"],
        ["ball"],
        ["balloon", "balloons", "parachute", "weather"],
        ["bee"],
        ["butterfly", "moth"],
        ["cactus"],
        ["chick"],
        ["cup", "mug"],
        ["dove", "pigeon"],
        ["duck", "duckling", "mallard"],
        ["gift", "parcels"],
        ["gull", "swallow"],
        ["hatbox", "suitcase", "trunk"],
        ["paper-plane"],
        ["robin"],
        ["teapot"],
        ["teddy"],
    ];

    private static readonly Dictionary<string, string> ByDrawing = Everywhere.SelectMany(kin => kin, (kin, drawing) => (drawing, kin[0])).ToDictionary();

    /// <summary>The name that all of a kind share.</summary>
    public static string Of(Put put) => ByDrawing.GetValueOrDefault(put.Drawing, put.Drawing);

    /// <summary>Whether a thing is one of these, and was not drawn for the place in which it stands.</summary>
    public static bool IsStray(Put put, string place) => ByDrawing.ContainsKey(put.Drawing) && Path.GetFileName(Path.GetDirectoryName(put.File)) != place;
}
