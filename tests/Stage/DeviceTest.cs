namespace Twinsight.Tests;

/// <summary>
/// The base class of tests that run an app with the desktop's device modules. <see cref="Restart"/> starts the app again with the same files.
/// </summary>
public abstract class DeviceTest : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-").FullName;

    protected DeviceTest() => Restart();

    public Headless Game { get; private set; } = null!; // set by Restart, which the constructor calls

    public TestPanels Panels { get; private set; } = new();

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    public void Restart(PlatformSettings? settings = null, Device? device = null)
    {
        Game?.Dispose();
        Game = new Headless(dataFolder: _folder, device: device);
        Panels = new TestPanels();
        DesktopModules.Install(settings ?? new PlatformSettings(), Panels);
    }

    /// <summary>Installs a native side that has only a plugin of the given version and the given modules.</summary>
    public static NativeModules InstallOther(string version, params (AndroidModule Name, NativeModule Module)[] modules)
    {
        var nativeModules = NativeModules.Install();
        var plugin = new NativeModule();
        plugin.AddFunction("GetModuleVersion", () => version);
        plugin.AddAction<string, JavaMessageHandler>("LumenInit", (_, handler) => nativeModules.SetHandler(handler));
        plugin.AddAction<JavaMessageHandler>("RegisterMessageHandler", nativeModules.SetHandler);
        nativeModules.Add(nameof(AndroidModule.LumenPlugin), plugin);
        var older = new NativeModule();
        older.AddAction<JavaMessageHandler>("registerMessageHandler", nativeModules.SetHandler);
        nativeModules.Add("OldMessages", older);
        foreach (var (name, module) in modules) nativeModules.Add(name.ToString(), module);
        return nativeModules;
    }

    public string ReadLog(string name)
    {
        var file = Path.Combine(_folder, "logs", name + ".log");
        return File.Exists(file) ? File.ReadAllText(file) : "";
    }
}
