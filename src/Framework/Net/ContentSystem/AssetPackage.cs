using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Reads records out of a content package, with the pictures, colours, numbers and texts that belong to them.</summary>
/// <remarks>
/// The entry "assets" lists them: <c>[{"Name":"", "Kind":"AlbumLook", "Entry":"album.json"}]</c>. Each is JSON by its class; a
/// picture there is the name of another entry ("cover.png", or "cover.pvr" for packed pixels), a font or any other file too, and
/// a colour is "#FF8C9F". <see cref="AssetPackageWriter"/> makes such packages.
/// </remarks>
public sealed class AssetPackage : IDisposable
{
    internal const string ManifestEntry = "assets";

    // One for all packages: learning the records' classes takes longer than reading them.
    private static readonly JsonSerializerOptions Format = MakeFormat();

    // The one whose record is being read.
    [ThreadStatic]
    private static AssetPackage? _current;

    private readonly QVRPackageParser _parser = new();
    private readonly string _file;
    private List<PackedAsset> _assets = [];

    private AssetPackage(string file) => _file = file;

    /// <summary>Opens a package; null when it is missing, damaged or lists nothing.</summary>
    public static AssetPackage? Open(string file)
    {
        if (!File.Exists(file)) return null;
        var package = new AssetPackage(file);
        if (package._parser.Initialize(file) && package.Read<List<PackedAsset>>(ManifestEntry) is { } assets)
        {
            package._assets = assets.FindAll(static asset => asset.Entry != null);
            return package;
        }
        package.Dispose();
        return null;
    }

    /// <summary>The first asset of a class in a package file; null when there is none that can be read.</summary>
    /// <param name="name">Empty for any name.</param>
    public static T? Load<T>(string file, string name = "") where T : class
    {
        using var package = Open(file);
        return package?.Load<T>(name);
    }

    /// <summary>Learns how records of these classes are read, beside the game: whoever reads one first would wait for that.</summary>
    public static void Rehearse(params IReadOnlyList<Type> records) => JsonFormat.Rehearse([typeof(List<PackedAsset>), .. records], Format);

    /// <inheritdoc cref="Load{T}(string, string)"/>
    public T? Load<T>(string name = "") where T : class =>
        _assets.Find(asset => asset.Kind == typeof(T).Name && (name.Length == 0 || asset.Name == name)) is { } found ? Read<T>(found.Entry) : null;

    public void Dispose() => _parser.Dispose();

    private static JsonSerializerOptions MakeFormat()
    {
        var format = new JsonSerializerOptions(JsonFormat.Standard)
        {
            Converters = { new PictureEntry(), new FileEntry(), new ColorText() },
        };
        format.MakeReadOnly();
        return format;
    }

    private T? Read<T>(string entry) where T : class
    {
        _current = this;
        try
        {
            return _parser.ResourceBytes(entry) is { } json ? JsonSerializer.Deserialize<T>(json, Format) : null;
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            Log.Error($"The entry '{entry}' of the package '{_file}' is no {typeof(T).Name}; it counts as missing.", e);
            return null;
        }
        finally
        {
            _current = null;
        }
    }

    private sealed class PictureEntry : ReadOnlyConverter<Picture?>
    {
        protected override Picture? Read(string text)
        {
            var picture = _current?._parser.ResourceBytes(text)?.ToSprite(isPvr: text.EndsWith(".pvr", StringComparison.Ordinal));
            if (picture == null) Log.Warn($"The picture '{text}' of the package '{_current?._file}' is missing; nothing is shown in its place.");
            return picture;
        }
    }

    private sealed class FileEntry : ReadOnlyConverter<byte[]?>
    {
        protected override byte[]? Read(string text) => _current?._parser.ResourceBytes(text);
    }

    private sealed class ColorText : ReadOnlyConverter<SKColor>
    {
        protected override SKColor Read(string text) => SKColor.TryParse(text, out var color) ? color : throw new JsonException($"'{text}' is no colour.");
    }

    private abstract class ReadOnlyConverter<T> : JsonConverter<T>
    {
        public override T? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Read(reader.GetString() ?? throw new JsonException($"A {typeof(T).Name} is given as a text."));

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            throw new NotSupportedException("What a package holds is written by its maker.");

        protected abstract T? Read(string text);
    }
}

/// <summary>Builds a package for <see cref="AssetPackage"/>: its assets as JSON, and the files that they name.</summary>
public sealed class AssetPackageWriter
{
    private readonly List<PackedAsset> _assets = [];
    private readonly List<(string Name, Func<byte[]> Read)> _files = [];

    /// <param name="kind">The short name of the class that it is read into.</param>
    /// <param name="name">For packages with several assets of a class.</param>
    public AssetPackageWriter Add(string kind, byte[] json, string name = "")
    {
        string entry = $"{kind}{name}.json";
        _assets.Add(new PackedAsset(name, kind, entry));
        return AddFile(entry, () => json);
    }

    /// <summary>Adds a picture or another file, which is read only when the package is written.</summary>
    public AssetPackageWriter AddFile(string name, Func<byte[]> read)
    {
        _files.Add((name, read));
        return this;
    }

    public byte[] ToArray()
    {
        var writer = new QVRPackageWriter(compress: true);
        writer.AddResource(AssetPackage.ManifestEntry, () => JsonSerializer.SerializeToUtf8Bytes(_assets, JsonFormat.Standard));
        foreach (var (name, read) in _files) writer.AddResource(name, read);
        return writer.ToArray();
    }
}

/// <summary>One line of a package's list.</summary>
internal sealed record PackedAsset(string Name, string Kind, string Entry);
