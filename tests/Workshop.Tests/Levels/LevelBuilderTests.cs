/*
 * Tests the way from a drawn scene to the finished files: the archive of a level, its preview and
 * the cache on disk. Most tests create a SceneFolder, give its level to a LevelBuilder and look at
 * the bytes or at the cache folder inside it. The cache tests damage, change or fill that folder
 * between two calls and check that the result stays right. The helpers at the end read archives
 * and judge colours.
 */
using System.IO.Compression;
using System.Text.Json;

namespace Twinsight.Workshop.Tests.Levels;

public sealed class LevelBuilderTests
{
    /// <summary>
    /// One difference of each kind: a ball that exists only in picture A, and a ball that is red in
    /// picture A and has another colour in B. The part in "was" is the look on the other side.
    /// </summary>
    private const string TwoDifferences = $"""
        <scene>{SceneFolder.Ground}
          <diff name="ball_1" side="A" kind="missing"><put o="ball" x="300" y="400" form="0"/></diff>
          <diff name="ball_2" side="B" kind="colour">
            <was><put o="ball" x="1200" y="700"/></was>
            <put o="ball" x="1200" y="700" c="ball:#4d8c8a"/>
          </diff>
        </scene>
        """;

    [Fact]
    public void The_archive_contains_all_pictures_named_in_its_layout()
    {
        using var folder = new SceneFolder(TwoDifferences);
        using var zip = Open(new LevelBuilder(Path.Combine(folder.Root, "cache")).Build(folder.Level()));

        using var layout = JsonDocument.Parse(Read(zip, "level.json"));
        var slots = layout.RootElement.GetProperty("skins").GetProperty("slots").EnumerateArray().ToArray();

        // The background comes first, then the differences in the order of the scene, each in the
        // layer of its side.
        Assert.Equal(["Layer_0 standart", "ball_1 LayerAMiddle", "ball_2 LayerBMiddle"],
            slots.Select(s => $"{s.GetProperty("name")} {s.GetProperty("layer")}"));
        foreach (var slot in slots)
        {
            string name = slot.GetProperty("name").GetString() ?? "";
            // The background is a JPEG; the sprites are PNG files.
            using var picture = SKBitmap.Decode(Read(zip, $"images/{name}.{(name == "Layer_0" ? "jpg" : "png")}"));
            float scale = layout.RootElement.GetProperty("scale").GetSingle();
            Assert.Equal(1.2f, scale);
            // The layout gives sizes in units of the canvas, and the pictures are 1.2 times as
            // large. The tolerance of 1.2 pixels is one unit of the layout, because width and
            // height are whole numbers there.
            Assert.Equal(slot.GetProperty("width").GetInt32() * scale, picture.Width, scale);
            Assert.Equal(slot.GetProperty("height").GetInt32() * scale, picture.Height, scale);
        }
        // The position of a slot is its centre, and the background is centred on the canvas.
        Assert.Equal((800f, 450f), Centre(slots[0]));
        // The ball stands on (300, 400) and is 100 px high.
        var (x, y) = Centre(slots[1]);
        Assert.InRange(x, 298, 302);
        // The base is at 400 and half the height is 50, so the centre is at 350, give or take 2
        // for rounding.
        Assert.InRange(y, 348, 352);
    }

    [Fact]
    public void The_background_with_the_sprites_of_one_side_gives_the_picture_of_that_side()
    {
        using var folder = new SceneFolder(TwoDifferences);
        // Paints directly, without archive or cache, so the test sees only how the background and
        // the sprites fit together.
        var level = PaintedLevel.Paint(Scene.Read(folder.Level()));
        using SKBitmap a = level.CreatePicture('A'), b = level.CreatePicture('B');

        // The centre of a ball is 50 px above its base, and the picture starts 50 px above the canvas.
        Assert.True(IsRed(a.GetPixel(300, 400)), "only picture A must show the ball");
        Assert.False(IsRed(b.GetPixel(300, 400)));
        Assert.True(IsRed(a.GetPixel(1200, 700)), "picture A must show the old colour");
        Assert.False(IsRed(b.GetPixel(1200, 700)));
    }

    [Fact]
    public void The_same_scene_gives_the_same_bytes()
    {
        using var folder = new SceneFolder(TwoDifferences);
        // Two cache folders force two real builds; with a shared one, the second result would just
        // be read from disk.
        byte[] first = new LevelBuilder(Path.Combine(folder.Root, "one")).Build(folder.Level());
        byte[] second = new LevelBuilder(Path.Combine(folder.Root, "two")).Build(folder.Level());
        Assert.Equal(first, second);
    }

    [Fact]
    public void An_unreadable_cached_picture_is_painted_again()
    {
        using var folder = new SceneFolder(TwoDifferences);
        string cache = Path.Combine(folder.Root, "cache");
        var builder = new LevelBuilder(cache);
        byte[] preview = builder.Preview(folder.Level());
        string file = Assert.Single(Directory.GetFiles(cache));
        File.Delete(file);
        // A folder in place of the file can be neither read nor overwritten as a file, so the
        // builder must paint again and do without saving.
        Directory.CreateDirectory(file);
        Assert.Equal(preview, builder.Preview(folder.Level()));
    }

    /// <summary>Otherwise the game would request the damaged picture again and again.</summary>
    [Theory]
    [InlineData(0, 500)]
    [InlineData(2000, 1)]
    public void A_damaged_cached_picture_is_painted_again(int start, int length)
    {
        using var folder = new SceneFolder(TwoDifferences);
        string cache = Path.Combine(folder.Root, "cache");
        var builder = new LevelBuilder(cache);
        byte[] preview = builder.Preview(folder.Level());
        string file = Assert.Single(Directory.GetFiles(cache));
        byte[] kept = File.ReadAllBytes(file), damaged = [.. kept];
        // The exclusive or changes every byte in the range, in place. One case destroys the first
        // 500 bytes, the other a single byte in the middle, which a picture decoder might let
        // through unnoticed.
        foreach (ref byte one in damaged.AsSpan(start, length)) one ^= 0x55;
        // Besides the changed bytes, a file cut off by 9 bytes and an empty one must also be
        // recognised.
        foreach (byte[] left in new[] { damaged, kept[..^9], [] })
        {
            File.WriteAllBytes(file, left);
            Assert.Equal(preview, builder.Preview(folder.Level()));
            // The file must be repaired as well, or each later request would paint the picture
            // again.
            Assert.Equal(kept, File.ReadAllBytes(file));
        }
    }

    [Fact]
    public void An_unchanged_level_comes_from_the_cache_and_a_changed_one_does_not()
    {
        using var folder = new SceneFolder(TwoDifferences);
        string cache = Path.Combine(folder.Root, "cache");
        var builder = new LevelBuilder(cache);
        byte[] built = builder.Build(folder.Level());

        string file = Assert.Single(Directory.GetFiles(cache));
        var longAgo = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        // Sets a time that no fresh write would have. If it is still there after the second build,
        // the file was not written again.
        File.SetLastWriteTimeUtc(file, longAgo);
        Assert.Equal(built, builder.Build(folder.Level()));
        Assert.Equal(longAgo, File.GetLastWriteTimeUtc(file));

        folder.WriteBall("#c9504a");
        // The builder is the same as before, so it must notice the new drawing by itself and not
        // trust an earlier result.
        byte[] changed = builder.Build(folder.Level());
        Assert.NotEqual(built, changed);
        // The outdated file is replaced, so the cache does not grow with each change of a drawing.
        Assert.Single(Directory.GetFiles(cache));
    }

    [Fact]
    public void A_full_cache_deletes_the_least_recently_used_level()
    {
        using var folder = new SceneFolder(TwoDifferences);
        string cache = Path.Combine(folder.Root, "cache");
        var day = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        // Measures one level in a separate cache, so that the limit can be set to 2.5 times its
        // size: two levels fit, a third does not.
        int size = new LevelBuilder(Path.Combine(folder.Root, "other")).Build(folder.Level()).Length;
        // The clock moves on by a day each time it is read, so no two uses have the same time.
        var builder = new LevelBuilder(cache, limit: new CacheLimit(size * 5 / 2, () => day = day.AddDays(1)));
        // The second request for "meadow" makes "meadow-mirrored" the one that has been unused for
        // longer.
        foreach (string name in new[] { "meadow", "meadow-mirrored", "meadow" }) builder.Build(LevelSource.Parse(name, folder.Root)!);
        // The renamed folder gives a third level of about the same size. Building it exceeds the
        // limit, and "meadow-mirrored" has to go.
        Directory.Move(Path.Combine(folder.Root, "meadow"), Path.Combine(folder.Root, "pond"));
        builder.Build(folder.Level("pond"));
        // The name of a cached file begins with the name of its level, up to the first dot.
        Assert.Equal(["meadow", "pond"], Directory.GetFiles(cache).Select(file => Path.GetFileName(file).Split('.')[0]).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_level_is_painted_even_if_it_cannot_be_saved()
    {
        using var folder = new SceneFolder(TwoDifferences);
        string file = Path.Combine(folder.Root, "full");
        // A file stands where the parent of the cache folder would be, so the folder cannot be
        // created.
        File.WriteAllBytes(file, []);
        Assert.NotEmpty(new LevelBuilder(Path.Combine(file, "cache")).Build(folder.Level()));
    }

    [Fact]
    public async Task A_level_can_be_requested_by_many_threads_at_once()
    {
        using var folder = new SceneFolder(TwoDifferences);
        string cache = Path.Combine(folder.Root, "cache");
        // Each thread has its own builder on the same cache folder, so nothing kept in a single
        // builder can protect the files from the others.
        var levels = await Task.WhenAll(Enumerable.Range(0, 8).Select(i => Task.Run(() => new LevelBuilder(cache, 2).Build(folder.Level()))));
        Assert.All(levels, level => Assert.Equal(levels[0], level));
    }

    [Fact]
    public void Painting_can_be_cancelled_and_started_again()
    {
        using var folder = new SceneFolder(TwoDifferences);
        using var stop = new CancellationTokenSource();
        var painter = new Painter(Scene.Read(folder.Level()), new ParallelOptions { CancellationToken = stop.Token });
        // Cancelling from within the callback makes sure that painting has already begun.
        Assert.Throws<OperationCanceledException>(() => painter.Paint(Painter.FullArea, _ =>
        {
            stop.Cancel();
            return false;
        }));

        string cache = Path.Combine(folder.Root, "cache");
        var builder = new LevelBuilder(cache);
        // The token is already cancelled here. The build must stop before it creates the cache
        // folder, and the same builder must still work with a new request.
        Assert.Throws<OperationCanceledException>(() => builder.Build(folder.Level(), stop.Token));
        Assert.False(Directory.Exists(cache));
        Assert.NotEmpty(builder.Build(folder.Level()));
    }

    /// <summary>
    /// The square starts at (100, 100) and is 800 wide, shown at half size. The ball at x = 400
    /// appears at (400 - 100) / 2 = 150, and in the mirrored level at 400 - 150 = 250. Its centre
    /// is 50 above the base at 650, so y is (600 - 100) / 2 = 250 in both.
    /// </summary>
    [Theory]
    [InlineData("meadow", 150)]
    [InlineData("meadow-mirrored", 250)]
    public void The_preview_shows_the_square_defined_in_the_scene(string name, int x)
    {
        using var folder = new SceneFolder($"""<scene preview="100 100 800">{SceneFolder.Ground}<put o="ball" x="400" y="650" form="0"/></scene>""");
        byte[] preview = new LevelBuilder(Path.Combine(folder.Root, "cache")).Preview(LevelSource.Parse(name, folder.Root)!);
        using SKBitmap colour = SKBitmap.Decode(preview), grey = SKBitmap.Decode(LevelPreview.ConvertToGrey(preview));
        Assert.Equal((LevelPreview.Size, LevelPreview.Size), (colour.Width, colour.Height));
        Assert.True(IsRed(colour.GetPixel(x, 250)), "the ball");
        // The point on the opposite side of the middle shows only ground.
        Assert.False(IsRed(colour.GetPixel(400 - x, 250)), "the ground");

        SKColor ball = grey.GetPixel(x, 250), ground = grey.GetPixel(400 - x, 250);
        // The grey picture keeps a tint: the ball and the ground both have nearly the hue that the
        // ground has in colour.
        Assert.All([ball, ground], c => Assert.InRange(Math.Abs(c.Hue - colour.GetPixel(400 - x, 250).Hue), 0, 12));
        // Compares the green channel as a measure of brightness, since the hues are now almost the
        // same.
        Assert.True(Math.Abs(ball.Green - ground.Green) > 40, "the ball must stand out from the background even without colours");
    }

    [Fact]
    public void A_difference_that_changes_nothing_is_an_error_with_its_name()
    {
        // The colour is given for "bal", but the object is called "ball". The change therefore
        // reaches nothing, and both sides look the same.
        using var folder = new SceneFolder($"""
            <scene>{SceneFolder.Ground}
              <diff name="ball_1" side="A" kind="colour"><was><put o="ball" x="300" y="400"/></was><put o="ball" x="300" y="400" c="bal:#4d8c8a"/></diff>
            </scene>
            """);
        var builder = new LevelBuilder(Path.Combine(folder.Root, "cache"));
        // The mistake in the scene must stop the build, since players could never find such a
        // difference.
        var fault = Assert.Throws<InvalidDataException>(() => builder.Build(folder.Level()));
        Assert.Contains("ball_1 changes nothing", fault.Message);
    }

    private static ZipArchive Open(byte[] archive) => new(new MemoryStream(archive));

    private static byte[] Read(ZipArchive zip, string name)
    {
        var entry = zip.GetEntry(name);
        // A missing entry fails here as an assertion and not later as a null reference.
        Assert.NotNull(entry);
        using var stream = entry.Open();
        using var copy = new MemoryStream();
        stream.CopyTo(copy);
        return copy.ToArray();
    }

    private static (float X, float Y) Centre(JsonElement slot) => (slot.GetProperty("x").GetSingle(), slot.GetProperty("y").GetSingle());

    /// <summary>
    /// Red must lead both other channels by more than 60, which leaves room for shading and JPEG
    /// losses. The other ball colour, #4d8c8a, has red 77 and green 140 and so fails clearly.
    /// </summary>
    private static bool IsRed(SKColor c) => c.Red > c.Green + 60 && c.Red > c.Blue + 60;
}
