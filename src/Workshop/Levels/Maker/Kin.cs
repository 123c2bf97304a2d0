namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Knows which drawings players take for the same thing, and what was not drawn for the place in which it stands.</summary>
internal static class Kin
{
    private static readonly string[][] Families =
    [
        ["balloon", "balloons", "parachute", "weather"],
        ["butterfly", "moth"],
        ["cup", "mug"],
        ["dove", "pigeon"],
        ["duck", "duckling", "mallard"],
        ["gift", "parcels"],
        ["gull", "swallow"],
        ["hatbox", "suitcase", "trunk"],
        ["lantern", "paper-lantern", "sky-lantern"],
    ];

    private static readonly Dictionary<string, string> ByDrawing = Families.SelectMany(kin => kin, (kin, drawing) => (drawing, kin[0])).ToDictionary();

    /// <summary>The name that all of a family share.</summary>
    public static string Of(Put put) => ByDrawing.GetValueOrDefault(put.Drawing, put.Drawing);

    /// <summary>Whether a thing comes from the common box, or from another place: players meet it everywhere, and it belongs nowhere.</summary>
    public static bool IsStray(Put put, string place) => Path.GetFileName(Path.GetDirectoryName(put.File)) != place;
}
