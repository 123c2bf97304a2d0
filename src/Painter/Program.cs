/*
 * Fills the output folder in one pass: the level and picture files, the level lists, the award
 * packages, the list of day levels and the cups. Each step hands its bytes to Write, which puts
 * the path below the output folder. The exit code is 2 for wrong arguments, 1 when the check of
 * the system libraries fails and 0 after the last file. Other exceptions are not caught, so a
 * missing file stops the run with the earlier ones already written.
 */
using System.Text;
using Twinsight.DailyChallenge;
using Twinsight.Workshop;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;
using Files = Twinsight.Engine.Files;

// Paints the files that are shipped with the program, so that a new player can start without a server. Run by the build (src/Shipped).
if (args is not [var art, var folder])
{
    Console.Error.WriteLine("Usage: Painter ART-FOLDER OUTPUT-FOLDER");
    return 2;
}

try
{
    Twinsight.Engine.SystemLibraries.Check();
}
catch (PlatformNotSupportedException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

string levels = Path.Combine(art, "levels"), icons = Path.Combine(art, "icons"), cups = Path.Combine(art, "drawings", "cups");
// The builder is shared by levels and pictures. Its folder lies beside the art folder: "/src/art"
// leads to "/src/.cache/art/levels".
var builder = new LevelBuilder(Path.Combine(art, "..", ".cache", "art", "levels"));
var content = new LevelContent(levels, builder);
var pictures = new PictureContent(Path.Combine(art, "pieces"), builder);
// Write the files to the folders in which the game looks for shipped content.
foreach (string path in content.FirstPaths.Append(pictures.FirstPath))
    Write(pictures.Read(path) ?? content.Read(path) ?? throw new InvalidDataException($"there is no '{path}'"), "android", path);
var lists = new LevelLists(levels, areShipped: true);
foreach (var (name, list) in LevelLists.Names.Select(name => (name, lists.Read(name))).Append((PictureContent.ListName, pictures.List)))
    Write(Encoding.UTF8.GetBytes(list), "levels", LevelLists.Folder, name + ".json");
// Drawings named "cup-..." lie in another folder than the other icons.
foreach (var (asset, icon) in PicturePackage.Awards)
    Write(PicturePackage.Create([(PicturePackage.OnlyName, Path.Combine(icon.StartsWith("cup-", StringComparison.Ordinal) ? cups : icons, icon + ".svg"))]), "assets", asset + ".qvr");
Write(Encoding.UTF8.GetBytes(DayLevels.List), DayLevels.ListName);
// Twelve months in two sizes make 24 pictures: March uses cup-03.svg at 384 and again at 1024.
Write(PicturePackage.Create(Enumerable.Range(1, 12).SelectMany(month => new[] { Cup(month, false, 384), Cup(month, true, 1024) })),
    DailyChallengeResourceManager.CupsImagePath);
return 0;

void Write(byte[] file, params string[] path) => Files.Replace(Path.Combine([folder, .. path]), file);

(string Name, string File, int Size) Cup(int month, bool isLarge, int size) =>
    (DailyChallengeResourceManager.GetQvrCupsName(month, isLarge), Path.Combine(cups, $"cup-{month:00}.svg"), size);
