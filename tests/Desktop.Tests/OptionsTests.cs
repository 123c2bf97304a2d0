/*
 * Checks how command line arguments become an Options object, and which lines end in an
 * OptionException instead. Several tests write the line as one string and split it at single
 * spaces, so no argument there can contain a space, and a trailing space yields an empty last
 * argument. The test for links splits at '|' and puts "--" in front, which marks arguments that
 * come from the desktop.
 */
namespace Twinsight.Desktop.Tests;

public sealed class OptionsTests
{
    [Fact]
    public void All_options_can_be_combined()
    {
        var options = Options.Parse(
            ["--data", "here", "--size", "800x600", "--device", "phone", "--theme", "dark", "--language", "de", "--frames", "12", "twinsight://liveops"]);
        Assert.Equal(("here", new Vector2(800, 600), DeviceForm.Phone, true, "de", 12, "twinsight://liveops"),
            (options.DataFolder, options.Size!.Value, options.Device, options.IsDark!.Value, options.Language, options.Frames!.Value, options.Link));
    }

    /// <summary>
    /// The word after --gallery counts as a page only if it is not an option itself, so "--gallery
    /// --theme dark" leaves FirstPage null.
    /// </summary>
    [Theory]
    [InlineData("--gallery", null)]
    [InlineData("--gallery settings", "settings")]
    [InlineData("--gallery --theme dark", null)]
    public void The_gallery_opens_at_a_page_if_one_is_named(string line, string? page)
    {
        var options = Options.Parse(line.Split(' '));
        Assert.Equal((true, page), (options.ShowsGallery, options.FirstPage));
    }

    /// <summary>
    /// "--data " splits into "--data" and an empty string, so an empty value is refused like a
    /// missing one. For a bad size or device the message must contain a valid example, such as
    /// 1280x960, and "--shot text" must name the missing --out.
    /// </summary>
    [Theory]
    [InlineData("--colour", "'--colour'")]
    [InlineData("--data", "--data")]
    [InlineData("--data ", "--data")]
    [InlineData("--size 10", "1280x960")]
    [InlineData("--size -1x10", "1280x960")]
    [InlineData("--device watch", "phone")]
    [InlineData("--theme --gallery", "--theme")]
    [InlineData("--frames 0", "--frames")]
    [InlineData("--shot text", "--out")]
    public void An_invalid_option_is_named_in_the_error(string line, string named) =>
        Assert.Contains(named, Assert.Throws<OptionException>(() => Options.Parse(line.Split(' '))).Message);

    /// <summary>The program deletes old pictures in its data folder, so it refuses a folder with other files.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("platform.json", true)]
    [InlineData("platform.json events", false)]
    [InlineData("events lock", true)]
    [InlineData("events preferences.json", true)]
    public void A_data_folder_must_be_empty_or_belong_to_the_program(string files, bool isTaken)
    {
        string folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
        // Without RemoveEmptyEntries, the case "" would give one empty name, and the write would
        // go to the path of the folder itself.
        foreach (string file in files.Split(' ', StringSplitOptions.RemoveEmptyEntries)) File.WriteAllText(Path.Combine(folder, file), "");
        // The error is recorded rather than thrown, so the folder is deleted before any assertion
        // can fail.
        var error = Record.Exception(() => Options.Parse(["--data", folder]));
        Directory.Delete(folder, recursive: true);
        if (isTaken) Assert.Null(error);
        else Assert.Contains($"'{folder}'", Assert.IsType<OptionException>(error).Message);
    }

    /// <summary>Any web page can create a link, and on Windows quotes in a link can add arguments.</summary>
    [Theory]
    [InlineData("twinsight://liveops?eventid=7", "twinsight://liveops?eventid=7")]
    [InlineData("twinsight://x |--data|/tmp|--help", "twinsight://x ")]
    [InlineData("--data|/tmp|twinsight://liveops", "twinsight://liveops")]
    [InlineData("--data", "")]
    [InlineData("", "")]
    public void Arguments_from_the_desktop_can_only_open_a_link(string arguments, string link)
    {
        // Only the link is set here, so an option such as --data that got through would make the
        // two objects differ.
        var expected = new Options { Link = link };
        Assert.Equal(expected, Options.Parse(["--", .. arguments.Split('|')]));
        // A link of a million characters is dropped without an error.
        Assert.Equal("", Options.Parse(["--", "twinsight://" + new string('x', 1_000_000)]).Link);
        Assert.True(expected.IsStartedByPlayer);
    }

    /// <summary>A start by a script shows no error message in a window, because the script couldn't close it and would wait forever.</summary>
    [Theory]
    [InlineData("--ask", true)]
    [InlineData("--awake", true)]
    [InlineData("--frames 3", true)]
    [InlineData("--shot text --out text.png", true)]
    [InlineData("--data here --menu art twinsight://liveops", false)]
    public void Starts_by_scripts_are_recognized_by_their_options(string line, bool isAutomated)
    {
        // A data folder, a menu and a link don't make a start automated, yet such a start doesn't
        // count as one by a player either: both properties can be false together.
        var options = Options.Parse(line.Split(' '));
        Assert.Equal(isAutomated, options.IsAutomated);
        // A program started by a script is not registered with the desktop either.
        Assert.False(options.IsStartedByPlayer);
    }
}
