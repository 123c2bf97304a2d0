/*
 * Checks extension methods on nodes and components (delayed calls, downloads, rectangles, searches
 * in the tree, colours, images) and the lookup of preloaded resources. Each test gets a fresh
 * headless game with one node, "Host", carrying a marker component on which the calls are started.
 * Time passes only when a test steps the game, so a delay is checked by stepping and then reading
 * the shared call counter. The resource tests add entries to the running application first and
 * then look them up through a static class.
 */
using Extensions;
using GFUI;
using glintforge;
using Quorvane.Extensions;

namespace Twinsight.Extras.Tests;

public sealed class NodeExtensionTests : IDisposable
{
    // With a replaced network handler, the game reads local files within the same frame.
    private readonly Headless _game = new(network: new HttpClientHandler());
    private readonly Node _node;
    private readonly Mark _host;
    /// <summary>
    /// Calls add different amounts where several run in one test, so that the sum tells which of
    /// them ran.
    /// </summary>
    private int _calls;

    /// <summary>
    /// Field initialisers run before this body, so the game already exists when the node is
    /// created.
    /// </summary>
    public NodeExtensionTests()
    {
        _node = new Node("Host");
        _host = _node.Add(new Mark());
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_stopped_routine_cancels_its_call()
    {
        // Stopped before any frame has passed, so only the second call may count. A total of 2
        // would mean that Stop had no effect.
        _host.InvokeAction(() => _calls++, 0.1f).Stop();
        _host.Invoke(() => _calls++, 0.1f);
        _game.StepSeconds(0.2);
        Assert.Equal(1, _calls);
    }

    /// <summary>
    /// A negative delay runs the call at once, with no frame in between, while a tiny positive one
    /// waits for a frame. 0.09 seconds fit frames of a sixtieth: five last 0.083 seconds, which is
    /// too short, and six last 0.1.
    /// </summary>
    [Theory]
    [InlineData(-1f, 0)]
    [InlineData(0.0005f, 1)]
    [InlineData(0.09f, 6)]
    public void A_delayed_call_waits_for_its_seconds(float delay, int steps)
    {
        _host.InvokeAction(() => _calls++, delay);
        AssertCalledAfter(steps);
    }

    [Fact]
    public void Delays_in_real_time_continue_while_the_game_clock_is_stopped()
    {
        _game.App.Clock.Scale = 0;
        _host.InvokeAction(() => _calls++, 2, isRealTime: true);
        // Runs on the stopped game clock and must never fire here; it would lift the total to 111
        // instead of 1 + 10.
        _host.InvokeAction(() => _calls += 100, 2);
        _host.InvokeAction(number => _calls += number, 2, 10, isRealtime: true);
        _game.StepSeconds(1.9);
        Assert.Equal(0, _calls);
        _game.StepSeconds(0.2);
        Assert.Equal(11, _calls);
    }

    [Fact]
    public void A_download_reports_either_success_or_failure()
    {
        var file = Path.Combine(_game.App.Files.Folder, "file");
        File.WriteAllText(file, "abc");
        var told = new List<string>();
        // Successes and failures go into one list, so the indices below also prove that each load
        // reports exactly once. Only a success contains the word "bytes".
        void Load(string url) => _host.Download(url, 5, null, told.Add, request => told.Add($"{request.Answer?.Body.Length} bytes"));

        // An invalid address is reported inside the call itself, before any step, unlike the two
        // loads of paths that follow.
        Load("nowhere");
        Assert.Equal("'nowhere' isn't a valid address.", Assert.Single(told));
        Load(file);
        _game.Step();
        Assert.Equal("3 bytes", told[1]);
        Load(file + "missing");
        _game.Step();
        Assert.DoesNotContain("bytes", told[2]);
    }

    [Fact]
    public void Boxes_that_touch_intersect_and_a_moved_box_keeps_a_gap()
    {
        var box = new Box(0, 0, 2, 2);
        // The first box ends at x = 2, where the other begins: a shared edge counts as an
        // intersection. The offset of 0.1 in the next line opens a gap between them.
        Assert.True(box.IntersectsXY(new Box(2, 0, 1, 1)));
        Assert.False(box.IntersectsXY(new Box(2, 0, 1, 1), new Vector2(0.1f, 0)));
        Assert.True(box.ContainsXY(new Vector2(2, 2)));
        // The moved box has its lower edge at 1 and must come to rest above the upper edge at 2,
        // with a gap of 0.0085. The result is the shift, 1.0085, and not the new position. A box
        // compared with itself isn't shifted.
        Assert.Equal(new Vector2(0, 2 + 0.0085f - 1), box.AllowableDistanceXY(new Box(0, 1, 1, 1), Vector2.Zero, -Vector2.UnitY));
        Assert.Equal(Vector2.Zero, box.AllowableDistanceXY(box, Vector2.Zero, new Vector2(0.7f)));
    }

    [Fact]
    public void Pivot_and_anchors_can_change_without_moving_the_rectangle()
    {
        _node.Size = new Vector2(300, 200);
        var rect = new Node("Rect", _node) { Size = new Vector2(100, 50), Offset = new Vector2(7, 9) };
        rect.SetPivot(PivotPreset.BottomLeft);
        // Taken after the first pivot change, since the later checks need a known pivot. Going
        // from the lower left to the upper right corner adds the full size, 100 by 50, to the
        // offset, while the rectangle in the world stays put.
        var (offset, place) = (rect.Offset, rect.GetWorldRect());
        rect.SetPivot(PivotPreset.TopRight);
        Assert.Equal(offset + new Vector2(100, 50), rect.Offset);
        rect.SetAnchors(AnchorPreset.TopLeft);
        Assert.Equal(new Vector2(0, 1), rect.AnchorMin);
        Assert.Equal(place, rect.GetWorldRect());
        Assert.Equal(place.Middle, rect.GetCenterPosition());
        // A value without a vector of its own gives zero instead of an exception.
        Assert.Equal(Vector2.Zero, ((PivotPreset)9).GetVector());
    }

    [Fact]
    public void Children_and_parents_are_found_by_position_tag_and_type()
    {
        var children = Enumerable.Range(0, 3).Select(i => new Node($"{i}", _node) { Tag = i == 1 ? "middle" : "" }).ToList();
        // The given index itself is excluded in both directions. Index 3 is past the last child,
        // and the result is then empty, not the whole list.
        Assert.Equal(children[1..], _node.GetChildsAfter(0));
        Assert.Equal(children[..2], _node.GetChildsBefore(2));
        Assert.Empty(_node.GetChildsBefore(3));
        Assert.Equal([children[1]], _node.GetFirstChildsByTag("middle"));

        // From Level4 the host is the fifth parent and is still found. One level deeper it would
        // be the sixth, and the search gives up with an exception that names the starting node.
        var deep = _node;
        for (int i = 0; i < 5; i++) deep = new Node($"Level{i}", deep);
        Assert.Same(_host, deep.FindOnParents<Mark>());
        deep = new Node("TooDeep", deep);
        var error = Assert.Throws<NullReferenceException>(() => deep.FindOnParents<Mark>());
        Assert.Equal($"Can't find {typeof(Mark).FullName} component on TooDeep parents", error.Message);
    }

    [Fact]
    public void Colours_are_written_and_read_in_hexadecimal()
    {
        var color = new SKColorF(1, 0.5f, 0, 1);
        // 0.5 of 255 is 127.5, which one method rounds to 80 and the other cuts to 7F. The two are
        // therefore not interchangeable.
        Assert.Equal(("#FF8000FF", "#FF7F00FF"), (color.ToStringHexRGBA(), color.ColorToHex()));
        // Either prefix and either letter case is read, and the extra 00 at the end makes no
        // difference to the result.
        Assert.Equal(ColorExt.HexToColor("#0033ff"), ColorExt.HexToColor("0x0033FF00"));
        Assert.Throws<FormatException>(() => ColorExt.HexToColor("#zzzzzz"));
        Assert.Throws<ArgumentOutOfRangeException>(() => ColorExt.HexToColor("#123"));
    }

    [Fact]
    public void Destroying_the_sprite_of_an_image_frees_its_picture()
    {
        using var bitmap = new SKBitmap(2, 2);
        var texture = new Texture(SKImage.FromBitmap(bitmap));
        var image = new Node("Image").Add(new Image(texture));
        image.DestroySprite();
        // The second call finds no picture left and must do nothing.
        image.DestroySprite();
        Assert.True(texture.IsReleased);
        Assert.Null(image.Picture);
    }

    [Fact]
    public void Resources_can_be_found_after_their_folder_was_preloaded()
    {
        var (first, second) = (new Template("A", _ => { }), new Template("B", _ => { }));
        _game.App.Resources.Add("blueprints/part", first);
        _game.App.Resources.Add("blueprints/other/part", second);
        // A resource that has been added but not preloaded isn't found by FindObject.
        Assert.Null(GFResources.FindObject("blueprints/part"));
        GFResources.PreloadResources("blueprints");
        Assert.Same(first, GFResources.FindObject("blueprints/part"));
        Assert.Same(second, GFResources.Load<Template>("blueprints/other/part"));
        // The resource exists under that path but is a Template, so a wrong type throws instead of
        // giving null.
        Assert.Throws<InvalidCastException>(() => GFResources.Load<Picture>("blueprints/part"));

        using var log = new LogLines();
        Template? loaded = null;
        GFResources.LoadAsync<Template>("blueprints/other/part", asset => loaded = asset);
        GFResources.LoadAsync<Template>("blueprints/missing", _ => _calls++);
        // Waits for both outcomes, because the counter proves nothing until the failed load has
        // finished. That load logs an error and doesn't run its callback.
        _game.StepUntil(() => loaded != null && log.Errors.Any());
        Assert.StartsWith("'blueprints/missing' load failed", log.Errors.Single());
        Assert.Equal(0, _calls);

        // The lookup is static and could outlive the application. In the next game the preloaded
        // entries must be gone.
        _game.App.Dispose();
        using var next = new Headless();
        Assert.Null(GFResources.FindObject("blueprints/part"));
    }

    [Fact]
    public void Preloading_includes_subfolders_and_for_equal_names_keeps_the_picture_or_the_first_resource()
    {
        using var bitmap = new SKBitmap(2, 2);
        Texture bare = new(SKImage.FromBitmap(bitmap)), ready = new(SKImage.FromBitmap(bitmap));
        Template near = new("A", _ => { }), far = new("B", _ => { }), deep = new("C", _ => { });
        var resources = _game.App.Resources;
        // The same path is added twice, as a Texture and explicitly as a Picture, and the Picture
        // must win. This clash isn't logged.
        resources.Add("art/sky", bare);
        resources.Add<Picture>("art/sky", ready);
        resources.Add("art/part", near);
        resources.Add("art/older/part", far);
        resources.Add("art/older/still/deep", deep);
        using var log = new LogLines();
        GFResources.PreloadResources("art");
        // Preloaded resources are found by the preloaded folder and their last name: "art/deep"
        // was added as "art/older/still/deep". That is why the two parts collide, and the first
        // one is kept.
        Assert.Equal([ready, near, deep], new[] { "art/sky", "art/part", "art/deep" }.Select(GFResources.FindObject));
        Assert.Equal(["PreloadResources Key part already exists"], log.All);
    }

    private void AssertCalledAfter(int steps)
    {
        // Looking before each step catches a call that comes too early. With zero steps the call
        // must have run already.
        for (int i = 0; i < steps; i++)
        {
            Assert.Equal(0, _calls);
            _game.Step();
        }
        Assert.Equal(1, _calls);
    }

    private sealed class Mark : Component;
}
