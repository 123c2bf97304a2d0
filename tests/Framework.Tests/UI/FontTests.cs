/*
 * Runs the font controller against an asset server that works inside the test process and serves a
 * temporary directory. Pack writes a font package into that directory, Start builds the controller
 * with three groups of languages, and SetLanguage then triggers the font change. Only Arabic has a
 * package to download, so a test that needs it calls Pack before it switches to "ar" and then
 * steps the game until the download is done. The handler added in Start counts the font updates in
 * _updates.
 */
using System.IO.Compression;
using System.Text;
using Twinsight.Framework.Tests.Net;
using Twinsight.Servers;

namespace Twinsight.Framework.Tests.UI;

/// <summary>Tests the fonts of the languages, with font packages from the game's own asset server.</summary>
public sealed class FontTests : IDisposable
{
    private const string Late = "arabic-fonts/Late";

    private readonly string _server = Directory.CreateTempSubdirectory("fonts-").FullName;
    private readonly LocalizationController _languages;
    private readonly Headless _game;
    private int _updates;

    public FontTests()
    {
        var host = new ServerHost();
        _ = new AssetServer(_server, host);
        _game = new Headless(network: host.AsNetwork());
        _game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        var provider = new LocalizationTextFileProvider(new LanguageDetector(_game.App.Device), LocalizationRichFiles.Load(), null);
        provider.Initialize();
        _languages = new LocalizationController(provider);
        _languages.Initialize();
    }

    public void Dispose()
    {
        // Fonts is static, so a font left registered here would still be there for the next test
        // and upset its checks of Fonts.Has.
        Fonts.Remove(Late);
        _game.Dispose();
        Directory.Delete(_server, recursive: true);
    }

    [Fact]
    public void Fonts_change_only_with_languages_that_use_other_fonts()
    {
        Start();
        // The numbers are running totals. The second "ja" changes nothing, "ar" makes 2 and "en"
        // makes 3; "es" uses the same font file as "en", so it stays at 3.
        foreach (var (language, updates) in new[] { ("de", 0), ("ja", 1), ("ja", 1), ("ar", 2), ("en", 3), ("es", 3) })
        {
            _languages.SetLanguage(language);
            // The language stands on both sides only so that a failure names it.
            Assert.Equal((language, updates), (language, _updates));
        }
        foreach (var style in Enum.GetValues<ProjectFontStyle>()) Assert.True(RichFontsControllerBase.Instance?.GetFont(style)?.FontSize >= 11);
    }

    [Fact]
    public void A_downloaded_font_replaces_the_built_in_one_until_the_language_changes()
    {
        Pack("styles.json", "faces.json", "Late.ttf");
        Start();
        var text = new Node("Text").Add(new Text("salam", 20, 400, default));
        text.Node.Add(new PlainFollower { ProjectFontStyle = ProjectFontStyle.Title1Bold });
        _languages.SetLanguage("ar");
        _game.Step();
        // The language change itself is the first update and leaves the built-in font in use. The
        // downloaded font brings the second one, some frames later.
        Assert.Equal((Fonts.Standard, 1), (text.Family, _updates));
        _game.Step(10);
        Assert.Equal((Late, 33f, 2), (text.Family, text.FontSize, _updates));
        Assert.True(Fonts.Has(Late));

        _languages.SetLanguage("en");
        Assert.Equal(Fonts.Standard, text.Family);
        Assert.False(Fonts.Has(Late));
        _languages.SetLanguage("ar");
        // No step runs after SetLanguage, so this time the font must be there at once.
        Assert.Equal(Late, text.Family);
    }

    [Theory]
    [InlineData("styles.json", "faces.json")]                           // the font is missing
    [InlineData("styles.json", "faces.json", "Late.ttf", "../evil.ttf")]
    [InlineData("faces.json", "Late.ttf")]
    [InlineData("styles.json", "faces.json: [{}]")]
    [InlineData("styles.json: {\"RichFonts\": [{\"Style\": \"Title1Bold\"}]}", "faces.json", "Late.ttf")]
    [InlineData]                                                        // no zip at all
    public void A_damaged_font_package_is_ignored(params string[] entries)
    {
        using var log = new LogLines();
        Pack(entries);
        Start();
        _languages.SetLanguage("ar");
        _game.Step(10);
        // The one update is that of the language change. A damaged package must not cause a second
        // one.
        Assert.Equal((Fonts.Standard, 1), (RichFontsControllerBase.Instance?.GetFont(ProjectFontStyle.Title1Bold)?.Family, _updates));
        Assert.False(Fonts.Has(Late));
        Assert.Contains("The font package 'arabic-fonts' can't be used", Assert.Single(log.Errors));
    }

    private void Start()
    {
        var link = new QGASServerLink();
        link.SetLink("http://server/api/v1/");
        var settings = new RichFontsControllerSettings
        {
            Fonts =
            [
                new RichFontFileMeta { Languages = ["en", "de", "es"], FontFileReference = "latin" },
                new RichFontFileMeta { Languages = ["ja"], FontFileReference = "japanese" },
                new RichFontFileMeta { Languages = ["ar"], FontFileReference = "arabic", QgasLink = "arabic-fonts" },
            ],
        };
        var fonts = new RichFontsController(_languages, settings,
            new RichFontsControllerSetup(new ResourcesProvider(link, new RuntimeJsonProvider(), new SomePlayer())));
        fonts.Initialize();
        // Added after Initialize, so the count leaves out whatever is raised during it.
        fonts.FontsUpdated += () => _updates++;
    }

    /// <summary>
    /// Call it once per test at most: ZipArchiveMode.Create throws if the file already exists. An
    /// entry is a bare name, which gets its usual content, or "name: content".
    /// </summary>
    private void Pack(params string[] entries)
    {
        var file = Path.Combine(_server, "arabic-fonts");
        if (entries.Length == 0)
        {
            File.WriteAllText(file, "no zip");
            return;
        }
        using var zip = ZipFile.Open(file, ZipArchiveMode.Create);
        foreach (var given in entries)
        {
            // "faces.json: [{}]" becomes the name "faces.json" and the content "[{}]". The limit
            // of 2 keeps any later ": " inside the JSON text.
            var (name, content) = given.Split(": ", 2) is [var first, var rest] ? (first, rest) : (given, null);
            // A new zip can have only one entry open at a time; this one is closed at the end of
            // each round.
            using var entry = zip.CreateEntry(name).Open();
            // Any name but the two JSON files gets the bytes of a real font, "../evil.ttf" too, so
            // that case differs from a good package only by the additional name.
            entry.Write(content != null ? Encoding.UTF8.GetBytes(content) : name switch
            {
                "faces.json" => """[{"Family": "Late", "Weight": 800, "File": "Late.ttf"}]"""u8,
                "styles.json" => """{"RichFonts": [{"Style": "Title1Bold", "Family": "Late", "Weight": 800, "FontSize": 33, "LineSpace": 40}]}"""u8,
                _ => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-ExtraBold.ttf")),
            });
        }
    }

    private sealed class PlainFollower : LocalizedRichComponent
    {
        protected override void OnLanguageChange() { }
    }
}
