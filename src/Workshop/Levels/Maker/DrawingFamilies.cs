namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Knows which drawings look like the same thing to players, and which things weren't drawn for the place where they stand.</summary>
internal static class DrawingFamilies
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

    private static readonly Dictionary<string,
        string> ByDrawing = Families.SelectMany(members => members, (members, drawing) => (drawing, members[0])).ToDictionary();

    /// <summary>Returns the name that all drawings of a family share.</summary>
    public static string GetFamily(Put put) => ByDrawing.GetValueOrDefault(put.Drawing, put.Drawing);

    /// <summary>Whether a thing's drawing is shared by all pictures or comes from another place, so that it isn't typical of this one.</summary>
    public static bool IsStray(Put put, string place) => Path.GetFileName(Path.GetDirectoryName(put.File)) != place;
}
