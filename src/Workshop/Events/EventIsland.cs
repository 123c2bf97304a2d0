using System.Text.Json.Nodes;
using System.Xml.Linq;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Events;

/// <summary>An island on an event's map, drawn as a scene like a level. Its upper edge is at y = 100, its centre at x = 800.</summary>
/// <remarks>
/// Each element directly below the scene's root becomes a separate picture, which the game places by the element's position: closer to the path on phones.
/// </remarks>
public sealed class EventIsland : IDisposable
{
    private const float Middle = 800, Top = 100, Fineness = 1.5f;

    // How far light reaches beyond a thing. In pixels, this must be a multiple of four.
    private const int Halo = 40;

    private readonly Scene _scene;
    private readonly Painter _painter;
    private readonly List<(float X, float Y, Put[] Puts)> _things = [];

    public EventIsland(string file)
    {
        _scene = Scene.Read(new LevelSource(Path.GetFileNameWithoutExtension(file), file, "")) with { IsCutOut = true };
        _painter = new Painter(_scene, EventPictures.OneCore, Fineness);
        int next = 0;
        foreach (var element in XDocument.Load(file).Root?.Elements() ?? [])
        {
            int count = element.DescendantsAndSelf("put").Count();
            _things.Add(((float?)element.Attribute("x") ?? 0, (float?)element.Attribute("y") ?? 0, [.. _scene.Puts.Skip(next).Take(count)]));
            next += count;
        }
    }

    /// <summary>Describes the island in the game's format.</summary>
    /// <param name="name">The island's name, with which the names of its pictures begin.</param>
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
                ["IsLively"] = thing.Puts.Any(static put => put.ForbiddenChanges == "change"), ["IsPlain"] = thing.Puts.All(IsPlain),
            };
            if (thing.Puts.Any(NightLights.Shines)) (described["Light"], described["Halo"]) = (LightNameOf(name, i), Halo);
            return described;
        })]),
    };

    /// <summary>Returns the pictures named by <see cref="Describe"/>, with a transparent background.</summary>
    public IEnumerable<(string Name, Func<byte[]> Paint)> Pictures(string name)
    {
        var lights = new NightLights(_painter);
        for (int i = 0; i < _things.Count; i++)
        {
            var puts = _things[i].Puts;
            yield return (NameOf(name, i), () => Encode(_painter.Paint(AreaOf(puts), puts, SKColors.Transparent)));
            const int halo = (int)(Halo * Fineness);
            if (puts.Any(NightLights.Shines)) yield return (LightNameOf(name, i), () => Encode(lights.Paint(SKRectI.Inflate(AreaOf(puts), halo, halo), puts)));
        }
    }

    public void Dispose() => _painter.Dispose();

    private static string NameOf(string island, int thing) => $"{island}/{thing}";

    private static string LightNameOf(string island, int thing) => $"{island}/{thing}/light";

    private static byte[] Encode(SKBitmap picture)
    {
        using (picture)
        using (var data = picture.Encode(SKEncodedImageFormat.Webp, 90))
            return data.ToArray();
    }

    /// <summary>Whether a thing is ordinary: a drawing that all pictures share, such as a plant, stone or lamp, or a fir or palm.</summary>
    private static bool IsPlain(Put put) => Path.GetFileName(Path.GetDirectoryName(put.File)) == "shared" || put.Drawing is "fir" or "palm";

    /// <summary>Returns the area of these drawings in pixels, with sides that are multiples of four, as the texture format requires.</summary>
    private SKRectI AreaOf(Put[] puts)
    {
        var bounds = puts.Select(_painter.Bounds).Aggregate(SKRect.Union);
        int left = (int)MathF.Floor(bounds.Left * Fineness), top = (int)MathF.Floor(bounds.Top * Fineness);
        return SKRectI.Create(left, top, ((int)(bounds.Right * Fineness) - left + 4) / 4 * 4, ((int)(bounds.Bottom * Fineness) - top + 4) / 4 * 4);
    }
}
