using System.Text;
using System.Text.Json.Nodes;

namespace Twinsight.LiveOps.Tests;

/// <summary>What an event brings for the eye.</summary>
public sealed class LookTests : IDisposable
{
    private const string Key = "meadow";

    private readonly EventsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Each_event_has_its_own_colours_in_each_theme()
    {
        var next = _stage.Server.Event.DeepClone();
        (next["id"], next["conditions"]) = (8, JsonNode.Parse("""{"levels_need":"6"}"""));
        (next["resource_pack"]!["id"], next["resource_pack"]!["url"]) = (83, "packs/83"); // every event has one
        _stage.Server.Events = [_stage.Server.Event.DeepClone(), next];
        _stage.Server.Packs["packs/73"] = PackOf("#AA0000", "#550000");
        _stage.Server.Packs["packs/83"] = PackOf("#00BB00", "#004400");
        _stage.Start();
        new ThemeManager().Init(_stage.Data, ThemeFiles.Load());
        ThemeManager.ThemeStatic = 1;
        Assert.Equal(new SKColor(0x55, 0, 0), Meadow);
        ThemeManager.ThemeStatic = 0;
        Assert.Equal(new SKColor(0xAA, 0, 0), Meadow);
        _stage.Events.SetEventFinished(7);
        _stage.WinOther();
        _stage.Game.Step(20);
        Assert.Equal((8, new SKColor(0, 0xBB, 0)), (_stage.Event.Id, Meadow));

        static byte[] PackOf(string light, string dark) => new AssetPackageWriter()
            .Add(nameof(LiveOpsBundleData), Encoding.UTF8.GetBytes("""{"ThemeSettings":[{"ThemeName":"light","ThemePath":"day"},{"ThemeName":"dark","ThemePath":"night"}]}"""))
            .Add(nameof(LiveOpsThemeSettings), Colours("Light", light), "day").Add(nameof(LiveOpsThemeSettings), Colours("Dark", dark), "night").ToArray();

        static byte[] Colours(string theme, string colour) =>
            Encoding.UTF8.GetBytes($$"""{"SettingName":"{{theme}}","Colors":[{"Key":"{{Key}}","Color":"{{colour}}"}]}""");
    }

    [Fact]
    public void In_the_older_form_of_a_pack_each_grade_has_its_picture_and_its_frame()
    {
        var pack = new AssetPackageWriter().Add(nameof(LiveOpsBundleData), """
            {"CustomAwards":["10.png","20.png","30.png"],
             "FrameAssets":[{"FrameStyle":2,"FrameSprite":"21.png"},{"FrameStyle":3,"FrameSprite":"31.png"},{"FrameStyle":1,"FrameSprite":"11.png"}]}
            """u8.ToArray());
        foreach (byte shade in (byte[])[10, 20, 30, 11, 21, 31]) pack.AddFile($"{shade}.png", () => Paint(shade));
        _stage.Server.Packs["packs/73"] = pack.ToArray();
        _stage.Start();
        var awards = _stage.Event.BundleData?.GetCustomAwards() ?? [];
        Assert.Equal([(1, 10, 11), (2, 20, 21), (3, 30, 31)],
            awards.OrderBy(static award => award.Quality).Select(static award => (award.Quality, ShadeOf(award.Sprite), ShadeOf(award.Frame))));

        static byte[] Paint(byte shade)
        {
            using var picture = new SKBitmap(1, 1);
            picture.Erase(new SKColor(shade, shade, shade));
            using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
            return data.ToArray();
        }

        static int ShadeOf(Picture? picture)
        {
            using var pixels = SKBitmap.FromImage((picture as Texture)?.Image);
            return pixels.GetPixel(0, 0).Red;
        }
    }

    private static SKColor Meadow => ThemeManager.GetColorStatic(Key, out var color) ? color : SKColor.Empty;
}
