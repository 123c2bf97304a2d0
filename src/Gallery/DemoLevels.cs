using System.Text.Json;

namespace Twinsight.Gallery;

/// <summary>The small pictures of the game's first levels, which come with the program.</summary>
internal static class DemoLevels
{
    private const string Package = "preview0.qvr";

    private static readonly PerApp<IReadOnlyList<Texture>> Colored = new(), Greys = new();
    private static readonly PerApp<Dictionary<(int Level, bool IsPremium, bool IsDark), Texture>> Inks = new();

    /// <summary>In the order of the ladder. A test finds them beside the program.</summary>
    public static IReadOnlyList<Texture> InColor => Colored.Value ??= Read("color");

    /// <summary>One of them as long as the level can't be played, in the current theme.</summary>
    public static Texture InInk(int level, bool isPremium = false)
    {
        var greys = Greys.Value ??= Read("gray");
        var inks = Inks.Value ??= [];
        var wanted = (level % greys.Count, isPremium, Tones.IsDark);
        if (!inks.TryGetValue(wanted, out var inked)) inks.Add(wanted, inked = PictureInks.Print(greys[wanted.Item1], isPremium, Tones.IsDark));
        return inked;
    }

    private static IReadOnlyList<Texture> Read(string folder)
    {
        string packaged = App.Current.Files.PackagedFolder;
        string file = Path.Combine(packaged, "android", "previews", folder, Package), list = Path.Combine(packaged, "levels", "lists", "PreviewPacksInfoJsonAndroid.json");
        using var package = new QVRPackageParser();
        if (!File.Exists(file) || !File.Exists(list) || !package.Initialize(file)) return DemoPictures.Previews();
        using var packs = JsonDocument.Parse(File.ReadAllText(list));
        return [.. packs.RootElement.GetProperty("Packs")[0].GetProperty("Levels").EnumerateArray()
            .Select(level => package.ResourceBytes(level.GetString()![1..])).OfType<byte[]>().Select(static bytes => Texture.Decode(bytes))];
    }
}
