using System.Text;
using System.Text.Json;
using Twinsight.Engine;
using Twinsight.Game;
using Twinsight.Game.Providers;

namespace Twinsight.Studio;

/// <summary>Downloads every level of some published lists as the game does, and writes the problems that it finds to "problems.txt".</summary>
/// <remarks>Good archives are kept, so that a second run only downloads levels that were missing or faulty.</remarks>
public sealed class LevelsParser : Component
{
    private const string ProblemsFile = "problems.txt", BackgroundName = "Layer_0";
    private const int DownloadTimeOut = 60, ReadTimeOut = 5;

    private readonly IReadOnlyList<string> _sequences;
    private readonly string _levelsPath;
    private readonly UidResolver _paths = new(null, null);
    private readonly FileSaverManager _fileSaver;
    private readonly PriorityLoadManager _downloadQueue;
    private readonly Queue<Uid> _downloadedLevels = [];
    private readonly HashSet<string> _checkedLevels = [];
    private readonly List<ProblemLevel> _problemLevels = [];
    private Routine? _reading;
    private int _total = -1, _duplicate, _open;

    /// <param name="sequences">The lists of levels, each as JSON.</param>
    /// <param name="levelsPath">The folder for "problems.txt".</param>
    public LevelsParser(IReadOnlyList<string> sequences, string levelsPath)
    {
        (_sequences, _levelsPath) = (sequences, levelsPath);
        _fileSaver = new FileSaverManager(_paths);
        _downloadQueue = new PriorityLoadManager(_fileSaver, _paths, new FileLoaderManager(new LumenWebRequestProvider(), _fileSaver));
    }

    /// <summary>The problems found so far. Those that make a level unplayable come first, the latest of them on top.</summary>
    public IReadOnlyList<ProblemLevel> Problems => _problemLevels;

    /// <summary>Whether every list was read completely.</summary>
    public bool HasReadAll { get; private set; }

    /// <summary>Whether nothing is left to read, to download or to check.</summary>
    public bool IsOver => _reading is { IsOver: true } && _open == 0 && _downloadedLevels.Count == 0;

    protected override void OnStart()
    {
        Directory.CreateDirectory(_levelsPath);
        // Clears the problems of an earlier run, which may have been fixed.
        SaveProblems();
        _reading = Run(ReadAll());
    }

    protected override void OnUpdate()
    {
        _downloadQueue.Tick();
        if (_downloadedLevels.TryDequeue(out var level)) Check(level);
    }

    private IEnumerator<Wait> ReadAll()
    {
        _total = 0;
        foreach (string sequence in _sequences)
        {
            foreach (var level in new RuntimeJsonProvider().FromJson<Levels>(sequence)?.levels ?? throw new JsonException("The list has no levels."))
            {
                _total++;
                if (!_checkedLevels.Add(level.Id))
                {
                    _duplicate++;
                    continue;
                }
                Fetch(new Uid(level.Id, level.Id, DataTypes.LevelZip));
                yield return Wait.EndOfFrame;
            }
        }
        HasReadAll = true;
    }

    private void Fetch(Uid level)
    {
        if (_fileSaver.Exists(level))
        {
            _downloadedLevels.Enqueue(level);
            return;
        }
        _open++;
        _downloadQueue.Add(level, 1, needToSave: true, null, null, (_, _) =>
        {
            _open--;
            _downloadedLevels.Enqueue(level);
        }, (_, _) =>
        {
            _open--;
            NewProblem(level, "can't download");
        }, DownloadSource.WebData, DownloadTimeOut);
    }

    private void Check(Uid level)
    {
        Log.Info($"Left: {_downloadedLevels.Count}, checked: {_checkedLevels.Count}/{_total}, duplicate: {_duplicate}, problems: {_problemLevels.Count},");
        try
        {
            var folder = level with { Type = DataTypes.LevelsFolder };
            // Pictures left over from an older archive would hide that they are missing now.
            _fileSaver.DeleteDirectory(folder);
            ZipFolder.Unpack(_paths.GetPath(level, DownloadSource.LocalData), _paths.GetPath(folder, DownloadSource.LocalData));
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Log.Warn(e.Message);
            NewProblem(level, "can't unzip level");
            return;
        }
        Read(level, level with { Type = DataTypes.LevelJson }, "can't load level json", layout => CheckLayout(level, layout));
    }

    private void CheckLayout(Uid level, byte[] layout)
    {
        PsdLevel? psd = null;
        try
        {
            psd = new RuntimeJsonProvider().FromJson<PsdLevel>(Encoding.UTF8.GetString(layout));
        }
        catch (JsonException e)
        {
            Log.Warn(e.Message);
        }
        if (psd?.skins.slots is not { Count: > 0 } slots)
        {
            NewProblem(level, "can't create psd for level");
            return;
        }
        foreach (var slot in slots)
        {
            bool isBackground = slot.layer == Layers.BG;
            if (slot.name.Contains(' ')) NewProblem(level, $"space in layer name ({slot.name})");
            else if (isBackground && slot.name != BackgroundName)
                NewProblem(level, $"Background name isn't '{BackgroundName}' ({slot.name})", isLowPriority: true);

            string problem = $"can't load image {slot.name}";
            Read(level, new Uid(slot.name, level.Url, isBackground ? DataTypes.LevelBgImage : DataTypes.LevelImage), problem, image =>
            {
                using var data = SKData.CreateCopy(image);
                using var codec = SKCodec.Create(data);
                if (codec == null) NewProblem(level, problem);
            });
        }
    }

    /// <summary>Reads a file of the unpacked level. A missing file is reported as a problem.</summary>
    private void Read(Uid level, Uid file, string problem, Action<byte[]> done)
    {
        if (!_fileSaver.Exists(file))
        {
            NewProblem(level, problem);
            return;
        }
        _open++;
        _downloadQueue.AddForce(file, needToSave: false, null, null, (_, answer) =>
        {
            _open--;
            done(answer.Body);
        }, (_, _) =>
        {
            _open--;
            NewProblem(level, problem);
        }, DownloadSource.LocalDataLumenWebRequest, ReadTimeOut);
    }

    private void NewProblem(Uid level, string problem, bool isLowPriority = false)
    {
        Log.Warn($"{level.Name}: {problem}");
        _fileSaver.Delete(level);
        _problemLevels.Insert(isLowPriority ? _problemLevels.Count : 0, new ProblemLevel(level, problem));
        SaveProblems();
    }

    private void SaveProblems() =>
        Files.Replace(Path.Combine(_levelsPath, ProblemsFile),
            Encoding.UTF8.GetBytes(string.Concat(_problemLevels.Select(found => $"{found.Level.Name}: {found.Problem}\n"))));

    /// <summary>A problem of a level.</summary>
    public sealed record ProblemLevel(Uid Level, string Problem);
}
