using System.Text.Json.Nodes;
using System.Xml.Linq;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Events;

/// <summary>An island of an event, drawn as a scene like a level: its upper edge lies at y = 100, its middle at x = 800.</summary>
/// <remarks>
/// Each element directly below the scene becomes a picture of its own, which the game puts
/// where the element says: on a phone that is nearer to the path.
/// </remarks>
public sealed class EventIsland : IDisposable
{
    private const float Middle = 800, Top = 100, Fineness = 1.5f;

    // How far light reaches beyond a thing: in pixels a multiple of four.
    private const int Halo = 40;

    private readonly Scene _scene;
    private readonly Painter _painter;
    private readonly List<(float X, float Y, Put[] Puts)> _things = [];

    public EventIsland(string file)
    {
        _scene = Scene.Read(new LevelSource(Path.GetFileNameWithoutExtension(file), file, "")) with { IsCutOut = true };
        _painter = new Painter(_scene, EventPictures.Work, Fineness);
        int next = 0;
        foreach (var element in XDocument.Load(file).Root?.Elements() ?? [])
        {
            int count = element.DescendantsAndSelf("put").Count();
            _things.Add(((float?)element.Attribute("x") ?? 0, (float?)element.Attribute("y") ?? 0, [.. _scene.Puts.Skip(next).Take(count)]));
            next += count;
        }
    }

    /// <summary>What the game has to know, in its own words.</summary>
    /// <param name="name">That of the island, by which its pictures are named.</param>
    public JsonObject Describe(string name) => new()
    {
        ["Tint"] = Colours.Text(Colours.Mix(SKColors.White, _scene.Light.Tint, _scene.Light.TintAmount)),
        ["GroundColor"] = _scene.Palette.GetValueOrDefault("ground", "#00000000"),
        ["Things"] = new JsonArray([.. _things.Select((thing, i) =>
        {
            var area = SKRect.Create(AreaOf(thing.Puts).Left / Fineness, AreaOf(thing.Puts).Top / Fineness, AreaOf(thing.Puts).Width / Fineness,
                AreaOf(thing.Puts).Height / Fineness);
            var described = new JsonObject
            {
                ["Picture"] = NameOf(name, i), ["X"] = thing.X - Middle, ["Y"] = thing.Y - Top,
                ["Left"] = thing.X - area.Left, ["Top"] = thing.Y - area.Top, ["Right"] = area.Right - thing.X, ["Bottom"] = area.Bottom - thing.Y,
                ["IsLively"] = thing.Puts.Any(static put => put.MayNot == "change"), ["IsPlain"] = thing.Puts.All(IsPlain),
            };
            if (thing.Puts.Any(NightLights.Shines)) (described["Light"], described["Halo"]) = (LightOf(name, i), Halo);
            return described;
        })]),
    };

    /// <summary>The pictures that <see cref="Describe"/> names, with transparent ground.</summary>
    public IEnumerable<(string Name, Func<byte[]> Paint)> Pictures(string name)
    {
        var lights = new NightLights(_painter);
        for (int i = 0; i < _things.Count; i++)
        {
            var puts = _things[i].Puts;
            yield return (NameOf(name, i), () => Encode(_painter.Paint(AreaOf(puts), puts, SKColors.Transparent)));
            const int halo = (int)(Halo * Fineness);
            if (puts.Any(NightLights.Shines)) yield return (LightOf(name, i), () => Encode(lights.Paint(SKRectI.Inflate(AreaOf(puts), halo, halo), puts)));
        }
    }

    public void Dispose() => _painter.Dispose();

    private static string NameOf(string island, int thing) => $"{island}/{thing}";

    private static string LightOf(string island, int thing) => $"{island}/{thing}/light";

    private static byte[] Encode(SKBitmap picture)
    {
        using (picture)
        using (var data = picture.Encode(SKEncodedImageFormat.Webp, 90))
            return data.ToArray();
    }

    /// <summary>Plants, stones and lamps: what all pictures share, and the trees of some.</summary>
    private static bool IsPlain(Put put) => Path.GetFileName(Path.GetDirectoryName(put.File)) == "shared" || put.Drawing is "fir" or "palm";

    /// <summary>In pixels, and in squares of four, as packed pixels come.</summary>
    private SKRectI AreaOf(Put[] puts)
    {
        var bounds = puts.Select(_painter.Bounds).Aggregate(SKRect.Union);
        int left = (int)MathF.Floor(bounds.Left * Fineness), top = (int)MathF.Floor(bounds.Top * Fineness);
        return SKRectI.Create(left, top, ((int)(bounds.Right * Fineness) - left + 4) / 4 * 4, ((int)(bounds.Bottom * Fineness) - top + 4) / 4 * 4);
    }
}
