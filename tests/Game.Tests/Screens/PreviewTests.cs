/*
 * Checks against a simulated server which preview pictures are downloaded, loaded, shown, released
 * and kept on disk. The constructor first fills the server with packages of one-coloured pictures
 * and the list that names them, then starts the game. Many tests register a Cell with the
 * PreviewPackManager, ask for a level and step the game, and the picture arrives later through
 * SetSprite. Serve gives every level its own colour, so comparing Cell.Color with _colors tells
 * which picture has arrived. Switches such as IsSlow and Failure act on later requests, so they
 * are set after the steps that still need the server.
 */
using System.Text;

namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests the preview pictures in the menus.</summary>
public sealed class PreviewTests : IDisposable
{
    private const int Levels = 120, Ladder = 200, Size = 400;

    private readonly GameStage _stage = new();
    /// <summary>
    /// Serve takes the next colour from the number of entries, so the order of the Serve calls
    /// decides which level gets which colour.
    /// </summary>
    private readonly Dictionary<string, SKColor> _colors = [];

    /// <summary>
    /// Asks the stage on each use instead of keeping an instance, because some tests start the game
    /// again.
    /// </summary>
    private PreviewPackManager Previews => _stage.Get<PreviewPackManager>();

    public PreviewTests()
    {
        var names = Enumerable.Range(0, Levels).Select(i => $"/levels/p{i}").ToArray();
        // The package near gets p0 to p118 and far gets p119 alone, so p119 needs a download of
        // its own even when near is already there.
        Serve("near", names[..^1]);
        Serve("far", names[^1..]);
        // These are more levels than the menu shows at once, in packages of 40.
        SmallLevels.Serve(_stage.Server, Ladder);
        // Chunk gives part0 the levels 1 to 40, part1 41 to 80, and so on up to part4 with 161 to
        // 200. The test of early downloads relies on these borders.
        var ladder = Enumerable.Range(1, Ladder).Select(i => $"/levels/level{i}").Chunk(40).ToArray();
        for (int i = 0; i < ladder.Length; i++) Serve($"part{i}", ladder[i]);
        string[] premium = [.. Enumerable.Range(1, 5).Select(i => $"/levels/premium{i}")];
        Serve("crowns", premium);
        // The last entry has a path as its name. From /previews/color/ it would lead to /x.qvr,
        // which is served below, so that a request for it would find a file.
        var info = $$"""{"NamesOfLocalPacks":[],"Packs":[{{string.Join(',', ladder.Select((levels, i) => PackOf($"part{i}", levels)))}},{{PackOf("crowns", premium)}},{{PackOf("near", names[..^1])}},{{PackOf("far", names[^1..])}},{{PackOf("../../x", ["/levels/evil"])}}]}""";
        foreach (string folder in (string[])["color", "gray"])
        {
            _stage.Server.Files[$"/previews/{folder}/preview_packs.qvr"] = Pack(("preview_packs", Encoding.UTF8.GetBytes(info)));
            _stage.Server.Files[$"/previews/{folder}/preview_packs.qvr.version"] = "1"u8.ToArray();
        }
        _stage.Server.Files["/x.qvr"] = "evil"u8.ToArray();
        _stage.Start();
        _stage.Start();
        _stage.Game.StepSeconds(1);

        static string PackOf(string name, string[] levels) =>
            $$"""{"Name":"{{name}}","Levels":[{{string.Join(',', levels.Select(level => $"\"{level}\""))}}]}""";
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_cell_shows_the_picture_requested_last_whatever_arrives_later()
    {
        var cell = new Cell(Previews);
        cell.Ask("/levels/p1");
        _stage.Game.StepSeconds(1);
        Assert.Equal(_colors["/levels/p1"], cell.Color);

        _stage.Server.IsSlow = true;
        cell.Ask($"/levels/p{Levels - 1}");
        _stage.Game.StepSeconds(1);
        // This picture is already loaded.
        cell.Ask("/levels/p1");
        // Proves that the request for p119 is really under way. Without it, no late answer could
        // replace p1 and the test would show nothing.
        Assert.Contains("/previews/color/far.qvr", _stage.Server.Requests);
        _stage.Server.AnswerNext();
        _stage.Game.StepSeconds(1);
        Assert.Equal(_colors["/levels/p1"], cell.Color);
    }

    [Theory]
    [InlineData(200, false, Tone.PrintSky, Tone.PrintPaper)]
    [InlineData(200, true, Tone.PrintPaper, Tone.PrintSky)]
    [InlineData(45, false, Tone.PrintHoney, Tone.PrintPaper)]
    [InlineData(2, false, Tone.PrintRose, Tone.PrintPaper)] // hues form a circle
    public void A_locked_picture_is_printed_in_the_ink_nearest_to_its_hue_however_pale_it_is(float hue, bool isDark, Tone first, Tone last)
    {
        using var greys = new SKBitmap(100, 100);
        greys.Erase(SKColor.FromHsl(hue, 25, 55));
        // The left half becomes paler (lightness 80) than the right half (55). The print must turn
        // the pale half into the last tone and the other into the first.
        for (int y = 0; y < 100; y++)
            for (int x = 0; x < 50; x++) greys.SetPixel(x, y, SKColor.FromHsl(hue, 25, 80));
        using var grey = new Texture(SKImage.FromBitmap(greys));
        using var printed = LockedPreviewTints.Print(grey, isDark);
        using var pixels = SKBitmap.FromImage(printed.Image);
        Assert.All([(first, pixels.GetPixel(80, 50)), (last, pixels.GetPixel(20, 50))], pair =>
        {
            var (tone, seen) = (Tones.Of(pair.Item1, isDark), pair.Item2);
            // The limit applies to the sum of the three channels, so a difference of 4 in each
            // still passes.
            Assert.InRange(Math.Abs(tone.Red - seen.Red) + Math.Abs(tone.Green - seen.Green) + Math.Abs(tone.Blue - seen.Blue), 0, 12);
        });
    }

    [Fact]
    public void A_change_of_theme_prints_locked_pictures_in_other_inks()
    {
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 3);
        _stage.Start();
        // With a progress of 3, the level with index 6 is still locked, so its picture is a print
        // in the inks of the theme.
        var locked = _stage.All<ScrollItemLevelPreview>().First(static item => item.Level?.Index == 6).Node.GetBelow<LevelCell>()!; // each item has a cell
        var light = locked.Picture;
        ThemeManager.ThemeStatic = 1;
        _stage.Game.StepSeconds(1);
        Assert.True(light is Texture && locked.Picture is Texture { IsReleased: false } && locked.Picture != light);
        ThemeManager.ThemeStatic = 0;
        _stage.Game.StepSeconds(1);
        // Back in the first theme, the cell must have a picture equal to its first one, not just
        // another print in the same inks.
        Assert.Equal(light, locked.Picture);
    }

    [Fact]
    public void Pictures_have_the_resolution_in_which_they_are_shown_even_after_the_window_has_grown()
    {
        var cell = new Cell(Previews);
        cell.Ask("/levels/p1");
        _stage.Game.StepSeconds(1);
        var (first, screen) = (cell.Sprite, _stage.Game.App.Screen.Size);
        Assert.InRange(first!.Width, 164, 250);
        _stage.Game.App.Screen.Resize(screen * 2, 1);
        _stage.Game.StepSeconds(1);
        // The window is twice as large, so the lower limit doubles from 164 to 328. The upper
        // limit is the width of the packed picture, which has no more detail to give.
        Assert.InRange(cell.Sprite!.Width, 328, Size);
        Assert.Equal((true, false), (first.IsReleased, cell.Sprite.IsReleased));
        Assert.Equal(_colors["/levels/p1"], cell.Color);
    }

    [Fact]
    public void A_window_of_a_single_pixel_does_not_make_pictures_count_as_damaged()
    {
        var cell = new Cell(Previews);
        cell.Ask("/levels/p0");
        _stage.Game.StepSeconds(1);
        var screen = _stage.Game.App.Screen.Size;
        _stage.Game.App.Screen.Resize(Vector2.One, 1);
        // If the package were deleted as damaged, it could not be downloaded again.
        _stage.Server.Failure = new HttpRequestException(HttpRequestError.ConnectionError);
        // The picture p1 is in the same package as p0, so it can be read from disk without the
        // server, here while the window has one pixel.
        cell.Ask("/levels/p1");
        _stage.Game.StepSeconds(1);
        _stage.Game.App.Screen.Resize(screen, 1);
        _stage.Game.StepSeconds(1);
        // The cell has not asked again since the window got its size back, so the manager itself
        // must have replaced the picture.
        Assert.Equal(_colors["/levels/p1"], cell.Color);
        Assert.InRange(cell.Sprite!.Width, 164, 250);
    }

    [Fact]
    public void Visible_pictures_stay_loaded_while_others_come_and_go()
    {
        var shown = new Cell(Previews);
        shown.Ask("/levels/p0");
        _stage.Game.StepSeconds(1);
        var passing = new Cell(Previews);
        Texture? first = null;
        // The pictures p1 to p118 are all in near, like p0, so three frames for each are spent on
        // loading and not on downloads.
        for (int i = 1; i < Levels - 1; i++)
        {
            passing.Ask($"/levels/p{i}");
            _stage.Game.Step(3);
            // Keeps the first picture that arrived, which must have been released by the end of
            // the loop.
            first ??= passing.Sprite;
        }
        Assert.Equal((false, true), (shown.Sprite?.IsReleased, first?.IsReleased));
        // Going back to a released picture loads it again.
        passing.Ask("/levels/p1");
        _stage.Game.StepSeconds(1);
        Assert.False(passing.Sprite?.IsReleased);
        Assert.Equal(_colors["/levels/p1"], passing.Color);
    }

    [Theory]
    [InlineData("library")]
    [InlineData("art")]
    public void Pictures_far_ahead_are_downloaded_before_the_player_scrolls_to_them(string menu)
    {
        _stage.Menu = menu;
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 60);
        _stage.Start();
        Assert.DoesNotContain("part4", OnDisk("gray"));
        _stage.Game.StepSeconds(10);
        // Progress 60 lies in part1 (41 to 80). Grey pictures are needed from there to the end,
        // coloured ones from the start up to there, so part1 appears in both folders.
        Assert.Equal(["part1", "part2", "part3", "part4"], OnDisk("gray"));
        Assert.Equal(["part0", "part1"], OnDisk("color"));

        _stage.Server.Failure = new HttpRequestException(HttpRequestError.ConnectionError);
        var cell = new Cell(Previews);
        // Level 200 is in part4. The server fails by now, so the picture can only come from the
        // package on disk, and within two frames.
        cell.Ask($"/levels/level{Ladder}", color: false);
        _stage.Game.Step(2);
        Assert.NotNull(cell.Sprite);
        // Leaving the window frees disk space, but must not delete these pictures.
        _stage.Game.StayInBackground(10);
        Assert.Equal(4, OnDisk("gray").Count());

        // The pattern leaves out the list and the other packages. The names are sorted because
        // GetFiles promises no order.
        IEnumerable<string> OnDisk(string folder) => Directory.GetFiles(Path.Combine(_stage.Game.App.Files.DataFolder, "previews", folder), "part*")
            .Select(file => Path.GetFileNameWithoutExtension(file)).Order();
    }

    [Fact]
    public void Leaving_the_window_while_a_level_list_is_loading_deletes_no_pictures()
    {
        _stage.Server.IsSlow = true;
        // Holds back the answers for this folder, so a level list is still incomplete when the
        // window is left.
        _stage.Server.SlowFolder = "/versions/2.7.0/levels_prem";
        string folder = Path.Combine(_stage.Game.App.Files.DataFolder, "previews", "gray");
        string[] before = Directory.GetFiles(folder);
        _stage.Open();
        _stage.Game.StepSeconds(1);
        _stage.Game.StayInBackground(1);
        Assert.Equal(before, Directory.GetFiles(folder));
    }

    [Fact]
    public void Without_a_server_the_menu_soon_stops_requesting_pictures()
    {
        _stage.Server.Failure = new HttpRequestException(HttpRequestError.ConnectionError);
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Server.Requests.Clear();
        _stage.Game.StepSeconds(300);
        // At least one request shows that the menu did try. Repeating it for each picture or every
        // few seconds would exceed two within 300 seconds.
        Assert.InRange(_stage.Server.Requests.Count(path => path.StartsWith("/previews/", StringComparison.Ordinal)), 1, 2);
    }

    [Fact]
    public void Preview_pictures_are_released_while_a_level_is_played()
    {
        var cell = new Cell(Previews);
        cell.Ask("/levels/p1");
        _stage.Game.StepSeconds(1);
        Assert.False(cell.Sprite?.IsReleased);
        _stage.OpenLevel();
        Assert.True(cell.Sprite?.IsReleased);
    }

    [Theory]
    [InlineData("library", true)]
    [InlineData("library", false)]
    [InlineData("art", true)]
    public void The_pictures_of_the_menu_are_loaded_while_the_last_screen_is_still_open(string menu, bool isFromLevel)
    {
        _stage.Menu = menu;
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 20);
        _stage.Start();
        _stage.Game.StepSeconds(10);
        if (isFromLevel) _stage.OpenLevel();
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        // These two frames are all the time the menu gets to read its pictures. After them,
        // neither the disk nor the server can supply any.
        _stage.Game.Step(2);
        // Pictures that the menu reads only from now on are missing.
        Directory.Delete(Path.Combine(_stage.Game.App.Files.DataFolder, "previews"), recursive: true);
        _stage.Server.Failure = new HttpRequestException(HttpRequestError.ConnectionError);
        _stage.Game.StepSeconds(1);
        var seen = _stage.All<ScrollItemLevelPreview>();
        Assert.NotEmpty(seen);
        Assert.All(seen, static item => Assert.NotNull(item.Node.GetBelow<LevelCell>()?.Picture));
    }

    [Theory]
    [InlineData("""{"Packs":null}""")]
    [InlineData("""{"Packs":[null]}""")]
    [InlineData("""{"Packs":[{"Name":"near","Levels":null}]}""")]
    public void A_list_with_missing_parts_is_ignored_and_the_last_one_stays_valid(string info)
    {
        _stage.Server.Files["/previews/gray/preview_packs.qvr"] = Pack(("preview_packs", Encoding.UTF8.GetBytes(info)));
        // The version differs from the 1 of the constructor, which marks the list as new. The
        // expected name near can then only come from the earlier list.
        _stage.Server.Files["/previews/gray/preview_packs.qvr.version"] = "2"u8.ToArray();
        _stage.Start();
        Assert.Equal("near", Previews.GetPreviewPackName("/levels/p1", color: false));
    }

    [Fact]
    public void A_package_whose_name_is_a_path_is_not_loaded()
    {
        var cell = new Cell(Previews);
        cell.Ask("/levels/evil");
        _stage.Game.StepSeconds(1);
        Assert.Null(cell.Sprite);
        // The list itself does not match, since preview_packs.qvr ends in s.qvr.
        Assert.DoesNotContain(_stage.Server.Requests, path => path.EndsWith("x.qvr", StringComparison.Ordinal));
    }

    private void Serve(string pack, string[] levels)
    {
        // Count is read before the level is added, so the first level, p0, gets number 0.
        foreach (string level in levels) _colors[level] = ColorOf(_colors.Count);
        // Resource names have no leading slash, so /levels/p1 is stored as levels/p1. Both folders
        // get the same bytes, so a colour cannot tell a grey picture from a coloured one.
        var file = Pack([.. levels.Select(level => (level[1..], Paint(_colors[level])))]);
        _stage.Server.Files[$"/previews/color/{pack}.qvr"] = _stage.Server.Files[$"/previews/gray/{pack}.qvr"] = file;
    }

    /// <summary>
    /// Uses the number's octal digits as channels in steps of 32: 119 gives (224, 192, 32). The
    /// colours are distinct up to number 511, and the constructor uses 325.
    /// </summary>
    private static SKColor ColorOf(int number) => new((byte)(number % 8 * 32), (byte)(number / 8 % 8 * 32), (byte)(number / 64 * 32));

    private static byte[] Paint(SKColor color)
    {
        using var picture = new SKBitmap(Size, Size);
        picture.Erase(color);
        using var encoded = picture.Encode(SKEncodedImageFormat.Jpeg, 100);
        return encoded.ToArray();
    }

    private static byte[] Pack(params ReadOnlySpan<(string Name, byte[] Bytes)> resources)
    {
        var package = new QVRPackageWriter(compress: false);
        foreach (var (name, bytes) in resources) package.AddResource(name, () => bytes);
        return package.ToArray();
    }

    private sealed class Cell : IPreviewItem
    {
        private readonly PreviewPackManager _previews;
        private readonly int _id;

        /// <summary>
        /// RegisterItem runs before the two fields are assigned, and the id it returns identifies
        /// this cell in later requests.
        /// </summary>
        public Cell(PreviewPackManager previews) => (_previews, _id) = (previews, previews.RegisterItem(this));

        /// <summary>
        /// The reference stays after the manager has released the texture, so tests can check
        /// IsReleased.
        /// </summary>
        public Texture? Sprite { get; private set; }

        public SKColor Color
        {
            get
            {
                using var pixels = SKBitmap.FromImage(Sprite?.Image);
                var seen = pixels.GetPixel(0, 0);
                // JPEG changes the colours slightly.
                return new SKColor(Round(seen.Red), Round(seen.Green), Round(seen.Blue));

                // Rounds to the nearest multiple of 16, so 89 and 101 both become 96. The painted
                // channels are multiples of 32 up to 224, far enough apart for this and below the
                // values where the byte would overflow.
                static byte Round(byte part) => (byte)((part + 8) / 16 * 16);
            }
        }

        /// <summary>
        /// Returns nothing, because the picture comes through SetSprite, at once or some frames
        /// later.
        /// </summary>
        public void Ask(string level, bool color = true) => _previews.GetSprite(_id, level, color);

        public void SetSprite(Texture sprite, bool color) => Sprite = sprite;
    }
}
