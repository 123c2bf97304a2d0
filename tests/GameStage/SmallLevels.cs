using System.IO.Compression;
using System.Text;
using Twinsight.DailyChallenge;
using Twinsight.Workshop;
using Twinsight.Workshop.Catalogue;

namespace Twinsight.Tests;

/// <summary>Tiny levels made of single pixels, which load at once, and the lists that contain them.</summary>
public static class SmallLevels
{
    public const string Address = "http://content.example", First = "/levels/first";

    // The number of differences on each picture: those of picture A are in the upper row, those of picture B in the lower one.
    private const int EachSide = 6;

    private static readonly byte[] Archive = Pack(EachSide);

    // The list of daily levels and the pictures of the cups are part of the installed game, so write them to its folder.
    static SmallLevels()
    {
        string program = AppContext.BaseDirectory;
        Bring(DayLevels.ListName, Encoding.UTF8.GetBytes(DayLevels.List));
        Bring(DailyChallengeResourceManager.CupsImagePath, PicturePackage.Create(
            from month in Enumerable.Range(1, 12)
            from isLarge in (bool[])[false, true]
            select (DailyChallengeResourceManager.GetQvrCupsName(month, isLarge), Path.Combine(program, "icons", $"cup-{month:00}.svg"), 32)));

        // Test processes may share this folder, so each writes a file of its own and then renames it.
        void Bring(string name, byte[] content)
        {
            string file = Path.Combine(program, name), own = $"{file}.{Environment.ProcessId}";
            Files.Replace(own, content);
            File.Move(own, file, overwrite: true);
        }
    }

    /// <summary>The settings of the tutorial level.</summary>
    public static TutorialSettings Tutorial { get; } = new()
    {
        LevelUrl = First, ImageOneStepName = "a0", ImageThreeStepName = "b1", ImagesAll = [.. Enumerable.Range(0, EachSide).SelectMany(i => new[] { $"a{i}", $"b{i}" })],
    };

    /// <summary>Adds the level lists and the archives of all their levels to a server.</summary>
    public static void Serve(FakeServer server, int ladder = 30, int premium = 5, int version = 1)
    {
        AddList("levels_main", "level", ladder);
        AddList("levels_prem", "premium", premium);
        foreach (string level in DayLevels.Addresses) Add(server, level);

        void AddList(string list, string name, int count)
        {
            var names = Enumerable.Range(1, count).Select(i => $"/levels/{name}{i}").ToArray();
            foreach (string level in names) Add(server, level);
            var package = new QVRPackageWriter(compress: true);
            package.AddResource(list, () => Encoding.UTF8.GetBytes($$"""{"levels":[{{string.Join(',', names.Select(n => $$"""{"url":"{{n}}","v":{{version}},"d":"e","o":10,"t":100}"""))}}]}"""));
            server.Files[$"/versions/2.7.0/{list}.qvr"] = package.ToArray();
            server.Files[$"/versions/2.7.0/{list}.qvr.version"] = Encoding.UTF8.GetBytes($"{version}");
        }
    }

    /// <summary>Adds preview pictures of the first levels to a server, for the menus.</summary>
    public static void ServePreviews(FakeServer server, int count = 10)
    {
        var levels = Enumerable.Range(1, count).Select(static i => $"/levels/level{i}").ToArray();
        using var picture = new SKBitmap(1, 1);
        picture.Erase(SKColors.SkyBlue);
        using var encoded = picture.Encode(SKEncodedImageFormat.Png, 100);
        byte[] pixel = encoded.ToArray();
        string list = $$"""{"NamesOfLocalPacks":[],"Packs":[{"Name":"all","Levels":[{{string.Join(',', levels.Select(static level => $"\"{level}\""))}}]}]}""";
        foreach (string folder in (ReadOnlySpan<string>)["color", "gray"])
        {
            var (pack, lists) = (new QVRPackageWriter(compress: false), new QVRPackageWriter(compress: false));
            foreach (string level in levels) pack.AddResource(level[1..], () => pixel);
            lists.AddResource("preview_packs", () => Encoding.UTF8.GetBytes(list));
            server.Files[$"/previews/{folder}/all.qvr"] = pack.ToArray();
            server.Files[$"/previews/{folder}/preview_packs.qvr"] = lists.ToArray();
            server.Files[$"/previews/{folder}/preview_packs.qvr.version"] = "1"u8.ToArray();
        }
    }

    /// <summary>Adds the archive of one more level to a server, without adding it to a list.</summary>
    public static void Add(FakeServer server, string level) => server.Files[level + ".zip"] = Archive;

    /// <summary>Writes the tutorial level to the data folder, where the installed game has it.</summary>
    public static void Install(string dataFolder) => Files.Replace(Path.Combine(dataFolder, First[1..] + ".zip"), Archive);

    /// <summary>Returns the archive of a level with the given number of differences on each picture.</summary>
    public static byte[] Pack(int eachSide)
    {
        // One pixel of a picture is one unit of the world.
        var layout = new PsdLevel { scale = 0.01f };
        layout.skins.slots.Add(new Slot { name = "ground", layer = Layers.BG, x = 800, y = 450, width = 1600, height = 900 });
        for (int i = 0; i < eachSide; i++)
        {
            layout.skins.slots.Add(new Slot { name = $"a{i}", layer = Layers.AMiddle, x = 200 + i * 240, y = 200, width = 100, height = 100 });
            layout.skins.slots.Add(new Slot { name = $"b{i}", layer = Layers.BMiddle, x = 200 + i * 240, y = 700, width = 100, height = 100 });
        }
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create))
        {
            Add(zip, "level.json", Encoding.UTF8.GetBytes(new RuntimeJsonProvider().ToJson(layout)));
            foreach (var slot in layout.skins.slots)
            {
                bool isGround = slot.layer == Layers.BG;
                using var picture = new SKBitmap(slot.width / 100, slot.height / 100);
                picture.Erase(isGround ? SKColors.SkyBlue : SKColors.Coral);
                using var encoded = picture.Encode(isGround ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png, 90);
                Add(zip, $"images/{slot.name}.{(isGround ? "jpg" : "png")}", encoded.ToArray());
            }
        }
        return stream.ToArray();
    }

    private static void Add(ZipArchive zip, string name, byte[] bytes)
    {
        using var entry = zip.CreateEntry(name).Open();
        entry.Write(bytes);
    }
}
