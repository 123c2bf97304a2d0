using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Twinsight.Workshop.Levels.Maker;

/// <summary>
/// The usable changes of each picture, saved in a file beside its scene: evaluating them takes seconds, and every machine must get the same result.
/// </summary>
/// <remarks>
/// The file contains a line with the hour and a hash of the sources for each hour, followed by the changes for that hour, one per line: the change itself, the
/// left, top, width and height of its area, its noticeability, and how easily players find it.
/// </remarks>
public static partial class ChangeList
{
    public const string FileName = "changes.txt";

    private static readonly ConcurrentDictionary<string, Lazy<IReadOnlyList<Change>>> Evaluated = new();

    /// <summary>
    /// Returns the changes that a generated level may use. If the scene or its drawings have changed since the file was written, the changes are evaluated
    /// again, once in each run of the program.
    /// </summary>
    /// <param name="scene">The scene with all its optional things.</param>
    public static IReadOnlyList<Change> Load(LevelSource level, Scene scene)
    {
        string stamp = HashSources(level, scene);
        return FindSaved(level, stamp) is { } lines
            ? [.. lines.Select(line => ParseLine(scene, line))]
            : Evaluated.GetOrAdd(stamp, _ => new(() => ChangeEvaluator.SelectGood(new ChangeEvaluator(scene).All()))).Value;
    }

    /// <summary>Whether the file still matches the scene and its drawings.</summary>
    public static bool IsCurrent(LevelSource level) => FindSaved(level, HashSources(level, Scene.ReadWithGuests(level))) is not null;

    private static List<string>? FindSaved(LevelSource level, string stamp)
    {
        if (!File.Exists(FileOf(level))) return null;
        var lines = File.ReadLines(FileOf(level)).SkipWhile(line => line != Title(level, stamp)).ToList();
        return lines.Count == 0 ? null : [.. lines.Skip(1).TakeWhile(line => !line.StartsWith('@'))];
    }

    /// <summary>Evaluates the changes of a picture at all its hours, and writes the file.</summary>
    /// <returns>All evaluated changes for each hour, including the rejected ones.</returns>
    public static IReadOnlyDictionary<string, IReadOnlyList<(Change Change, string? Fault)>> EvaluateAndWrite(string sceneFile)
    {
        var lines = new List<string>();
        var judged = new Dictionary<string, IReadOnlyList<(Change Change, string? Fault)>>();
        foreach (var drawn in LevelSource.ReadScene(sceneFile))
        {
            var scene = Scene.ReadWithGuests(drawn);
            lines.Add(Title(drawn, HashSources(drawn, scene)));
            var verdicts = judged[drawn.Hour] = new ChangeEvaluator(scene).All();
            lines.AddRange(ChangeEvaluator.SelectGood(verdicts).Select(FormatLine));
        }
        File.WriteAllText(FileOf(new LevelSource("", sceneFile, "")), string.Join('\n', lines) + "\n");
        return judged;
    }

    private static string FileOf(LevelSource level) => Path.Combine(Path.GetDirectoryName(Path.GetFullPath(level.File)) ?? "", FileName);

    private static string Title(LevelSource level, string stamp) => $"@{level.Hour} {stamp}";

    private static string FormatLine(Change c) =>
        string.Create(CultureInfo.InvariantCulture,
            $"{c.Thing} {c.Kind} {(c.How.Length == 0 ? "-" : c.How)} {c.Box.Left} {c.Box.Top} {c.Box.Width} {c.Box.Height} {c.Noticeability} {c.Ease}");

    private static Change ParseLine(Scene scene, string line)
    {
        string[] parts = line.Split(' ');
        int Number(int i) => int.Parse(parts[i], CultureInfo.InvariantCulture);
        return Change.Create(scene, Number(0), parts[1], parts[2] == "-" ? "" : parts[2]) with
        {
            Box = SKRectI.Create(Number(3), Number(4), Number(5), Number(6)),
            Noticeability = Number(7),
            Ease = Number(8),
        };
    }

    // Ignores line endings, which differ between systems, and the preview's square and the season, which don't affect the changes.
    private static string HashSources(LevelSource level, Scene scene)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(Unpainted().Replace(File.ReadAllText(level.File).Replace("\r", ""), "")));
        // The changes refer to things by index, so the hash includes all things in order.
        foreach (var put in scene.Puts) hash.AppendData(Encoding.UTF8.GetBytes($"{put.Drawing} {put.IsGuest} {put.AllowedChanges} {put.ForbiddenChanges};"));
        foreach (string file in scene.Puts.Select(p => p.File).Distinct())
            hash.AppendData(Array.FindAll(File.ReadAllBytes(file), b => b != '\r'));
        return Convert.ToHexStringLower(hash.GetHashAndReset())[..12];
    }

    [GeneratedRegex(" (preview|season)=\"[^\"]*\"")]
    private static partial Regex Unpainted();
}
