namespace Twinsight.Game.Tests;

/// <summary>An app that can be closed or killed, and started again with the files that it left on the disk.</summary>
internal sealed class RestartableApp : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("twinsight-");

    public RestartableApp() => Game = Start();

    /// <summary>The player's A/B test groups, used from the next start on.</summary>
    public Dictionary<string, string> Groups { get; } = [];

    public Headless Game { get; private set; }

    public string SaveFile(string name) => Path.Combine(_folder.FullName, "data", "save", name);

    public void Restart()
    {
        Game.Dispose();
        Game = Start();
    }

    /// <summary>Restarts the app without letting it save anything, as after a crash.</summary>
    public void KillAndRestart()
    {
        var onDisk = _folder.GetFiles("*", SearchOption.AllDirectories).ToDictionary(f => f.FullName, f => File.ReadAllBytes(f.FullName));
        Game.Dispose();
        foreach (var file in _folder.GetFiles("*", SearchOption.AllDirectories)) file.Delete();
        foreach (var (path, content) in onDisk) File.WriteAllBytes(path, content);
        Game = Start();
    }

    public void Dispose()
    {
        Game.Dispose();
        _folder.Delete(recursive: true);
    }

    private Headless Start()
    {
        var game = new Headless(dataFolder: _folder.FullName);
        DesktopModules.Install(new PlatformSettings { AbGroups = Groups }, new TestPanels());
        QuorAppControllerTws.Instance.Initialize();
        return game;
    }
}
