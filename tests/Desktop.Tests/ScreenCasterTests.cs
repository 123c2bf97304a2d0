/*
 * Runs a ScreenCaster in a headless game and checks the order of its callbacks and the pictures it
 * leaves. Each test adds the caster to the node of a new IteratorListener and gives it an
 * IteratorAndroid that writes to a temporary folder. ScreencastAllScenes only starts the run; it
 * advances while the game is stepped, so the tests step until IsOver before they look at the
 * results.
 */
using System.IO.Compression;
using Twinsight.Gallery.Screencast;

namespace Twinsight.Desktop.Tests;

public sealed class ScreenCasterTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("screens-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_screenshot_run_without_pictures_ends_normally()
    {
        using var game = new Headless(new(320, 240));
        var node = IteratorListener.Instantiate().Node;
        var run = node.Add(new ScreenCaster { Provider = new IteratorAndroid(_folder) })
            .ScreencastAllScenes([new IterationDescription { List = [] }], ["de"], static _ => { });
        game.StepUntil(() => run.IsOver);
        Assert.True(node.IsDestroyed);
        // With nothing to show, not even an empty archive or a folder for the run may remain.
        Assert.Empty(Directory.GetFileSystemEntries(_folder));
    }

    [Fact]
    public void In_the_running_game_a_picture_is_named_after_its_window_unless_a_name_is_given()
    {
        using var stage = new GameStage();
        stage.Start();
        var writer = new IteratorAndroid(_folder);
        // A null from GetScreenName makes the caster use the name of the window that is open, here
        // stage.Screen. The item "none" tests this.
        var run = IteratorListener.Instantiate().Node.Add(new ScreenCaster { Provider = writer })
            .ScreencastAllScenes([new IterationDescription { List = ["a lamp", "none"], GetScreenName = screen => screen is "none" ? null : (string)screen }],
                ["en"], static _ => { });
        stage.Game.StepUntil(() => run.IsOver);
        Assert.Equal(["a lamp", stage.Screen], writer.Shots.Select(shot => shot.Screen));
    }

    [Theory]
    [InlineData(ScreenCasterGroupByMode.LocaleGroupBy, "ar/1. menu_yes-no.jpg ar/2. menu_settings_about.jpg ar/3. menu_yes-no.jpg "
        + "de/1. menu_yes-no.jpg de/2. menu_settings_about.jpg de/3. menu_yes-no.jpg")]
    [InlineData(ScreenCasterGroupByMode.ScreenGroupBy, "menu_settings_about/ar.jpg menu_settings_about/de.jpg "
        + "menu_yes-no 2/ar.jpg menu_yes-no 2/de.jpg menu_yes-no/ar.jpg menu_yes-no/de.jpg")]
    public void Three_screens_in_two_languages_give_six_pictures_and_an_archive(ScreenCasterGroupByMode mode, string files)
    {
        using var game = new Headless(new(320, 240));
        var told = new List<string>();
        Node? open = null;
        var step = new IterationDescription
        {
            Name = "menu_",
            List = ["yes-no", "splash", "settings/about", "yes-no"],
            SkipCondition = screen => screen is "splash",
            GetScreenName = screen => (string)screen,
            OnStart = () => Tell("start"),
            ActivateObject = screen =>
            {
                // The last part of the path names the gallery page: "settings/about" opens
                // "about". The pictures are named after the whole path, with '_' in place of '/'.
                open = GalleryScreen.ShowOnly(GalleryPages.Find(((string)screen).Split('/')[^1])!, new PageSteps());
                return Tell("open");
            },
            DisableObject = _ =>
            {
                open?.DestroyNow();
                return Tell("close");
            },
            OnFinish = () => Tell("finish"),
        };
        var writer = new IteratorAndroid(_folder);
        var node = IteratorListener.Instantiate().Node;
        // The second description is empty and must add neither callbacks nor pictures.
        var run = node.Add(new ScreenCaster { Provider = writer }).ScreencastAllScenes([step, new()], ["de", "ar"], code =>
        {
            GalleryLanguage.Use(code);
            told.Add(code);
        }, () => told.Add("done"), mode);
        game.StepUntil(() => run.IsOver);

        // The skipped "splash" is neither opened nor closed, so each language has three pairs of
        // open and close, and "done" comes once after both.
        Assert.Equal("de start open close open close open close finish ar start open close open close open close finish done", string.Join(' ', told));
        Assert.True(node.IsDestroyed);
        using var zip = ZipFile.OpenRead(Path.Combine(_folder, writer.ScreencastName + ".zip"));
        // The file names contain spaces, so the expected list is split after each ".jpg". In
        // ordinal order a space comes before '/', which puts "menu_yes-no 2/" ahead of
        // "menu_yes-no/".
        Assert.Equal(files.Replace(".jpg ", ".jpg|").Split('|'), zip.Entries.Select(entry => entry.FullName).Order(StringComparer.Ordinal));
        // The length of an entry is its uncompressed size, so this also shows that the pictures
        // stay in the run folder beside the archive.
        Assert.All(zip.Entries, entry => Assert.Equal(entry.Length, new FileInfo(Path.Combine(writer.RunFolder, entry.FullName)).Length));
        Assert.Matches("^Screen Cast 15-05-2026 [0-9]{2}-00$", writer.ScreencastName);

        // Logs the callback and lets the run continue in the next frame.
        Wait Tell(string what)
        {
            told.Add(what);
            return Wait.NextFrame;
        }
    }
}
