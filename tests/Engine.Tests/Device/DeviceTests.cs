/*
 * Checks what the engine takes from the system around it: web addresses, links that open the
 * program, the languages of the user and resources in the data folder. Each test gets its own
 * headless game, and the resource tests write their files into its data folder before they load
 * them. A Resources object caches what it has loaded until ReleaseUnused drops the entries that
 * nothing else uses.
 */
using System.Text;

namespace Twinsight.Engine.Tests.Device;

public sealed class DeviceTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("http://example.org", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/usr/bin/true", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("", false)]
    public void Only_web_pages_are_opened(string address, bool opened) => Assert.Equal(opened, _game.App.Device.OpenAddress(address));

    [Fact]
    public void A_link_is_kept_until_it_is_read_and_is_never_delivered_twice()
    {
        var device = _game.App.Device;
        var heard = new List<string>();
        // Nobody listens yet, so the link waits in Link until ClearLink removes it.
        device.OpenLink("twinsight://first");
        Assert.Equal("twinsight://first", device.Link);
        device.ClearLink();
        device.LinkOpened += heard.Add;
        // With a listener the link goes straight to the event and Link stays empty, so code that
        // reads Link later can't handle it a second time. The empty link after it raises no event.
        device.OpenLink("twinsight://second");
        device.OpenLink("");
        Assert.Equal(["twinsight://second"], heard);
        Assert.Equal("", device.Link);
    }

    [Theory]
    [InlineData("LANG=de_AT.UTF-8", "de-AT")]
    [InlineData("LANG=en_US.UTF-8 LANGUAGE=de:en_GB", "de en-GB en-US")]
    [InlineData("LANG=en_US.UTF-8 LC_MESSAGES=es_MX", "es-MX")]
    [InlineData("LANG=en_US.UTF-8 LC_MESSAGES=es_MX LC_ALL=de_DE@euro", "de-DE")]
    [InlineData("LANG=C.UTF-8 LANGUAGE=", "")]
    public void On_linux_the_languages_come_from_the_locale_variables_in_their_usual_order(string variables, string languages)
    {
        // "LANGUAGE=" gives an empty value, while a variable that isn't listed gives null; the
        // reader has to cope with both.
        var known = variables.Split(' ').Select(variable => variable.Split('=')).ToDictionary(pair => pair[0], pair => pair[1]);
        Assert.Equal(languages, string.Join(' ', DesktopDevice.ReadLocales(known.GetValueOrDefault)));
    }

    [Fact]
    public async Task Resources_are_found_by_path_and_type()
    {
        var folder = _game.App.Files.DataFolder;
        Directory.CreateDirectory(Path.Combine(folder, "menu"));
        File.WriteAllText(Path.Combine(folder, "menu", "words.txt"), "hello");
        File.WriteAllText(Path.Combine(folder, "menu", "sky.png"), "no picture");
        // This file lies one level above the data folder, so "../secret" would reach it if paths
        // could leave the folder.
        File.WriteAllText(Path.Combine(_game.App.Files.Folder, "secret.txt"), "outside");
        using (var bitmap = new SKBitmap(3, 2))
        using (var file = File.Create(Path.Combine(folder, "menu", "dot.png")))
            bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
        var resources = new Resources(folder);
        var made = new Template("Cell", _ => { });
        resources.Add("menu/cell", made);

        // A path without an extension is completed by the requested type: text finds words.txt,
        // and a texture finds dot.png.
        Assert.Equal("hello", resources.Load<string>("menu/words"));
        Assert.Equal("hello", Encoding.UTF8.GetString(resources.Load<byte[]>("menu/words.txt")!));
        Assert.Same(made, resources.Load<Template>("menu/cell"));
        // A resource of another type counts as missing and gives null, whereas a damaged picture
        // throws an error that names the file.
        Assert.Null(resources.Load<Texture>("menu/words"));
        Assert.Null(resources.Load<string>("menu/dot"));
        Assert.Null(resources.Load<string>("../secret"));
        Assert.Contains("sky.png", Assert.Throws<InvalidDataException>(() => resources.Load<Texture>("menu/sky")).Message);
        Assert.Equal(["menu/words"], resources.LoadFolder<string>("menu").Select(r => r.Path));
        Assert.Equal(["menu/dot", "menu/sky"], resources.Paths<Texture>("menu")); // lists the damaged picture too, because it decodes none

        var loading = resources.LoadAsync<Texture>("menu/dot");
        // The game is stepped while the test waits, so that work the load hands to the game can
        // run. After ten seconds the test fails instead of hanging.
        Assert.True(SpinWait.SpinUntil(() => { _game.Step(); return loading.IsCompleted; }, 10_000));
        var dot = await loading;
        Assert.Equal(3, dot?.Width);
        Assert.Same(dot, resources.Load<Texture>("menu/dot"));
        // A resource that is still in use stays in the cache, so the next scene shares it.
        resources.ReleaseUnused();
        Assert.Same(dot, resources.Load<Texture>("menu/dot"));
        Assert.Same(made, resources.Load<Template>("menu/cell"));
    }

    [Fact]
    public void Resources_that_are_no_longer_used_are_freed_with_their_scene()
    {
        File.WriteAllBytes(Path.Combine(_game.App.Files.DataFolder, "level.bin"), new byte[1000]);
        var resources = new Resources(_game.App.Files.DataFolder);
        var level = Load();
        // The cache still holds the bytes, so they must survive this call. Only after
        // resources.ReleaseUnused can the same call free them.
        ProcessMemory.ReleaseUnused();
        Assert.True(level.IsAlive);
        resources.ReleaseUnused();
        ProcessMemory.ReleaseUnused();
        Assert.False(level.IsAlive);

        // A separate method, because a local variable in the test could keep the resource alive.
        WeakReference Load() => new(resources.Load<byte[]>("level.bin"));
    }
}
