using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Reads records from a content package, including the pictures, fonts, colours and files that they refer to.</summary>
/// <remarks>
/// The package's entry "assets" lists all records: <c>[{"Name":"", "Kind":"LiveOpsBundleData", "Entry":"LiveOpsBundleData.json"}]</c>.
/// "Kind" is the name of the record's class. Each record is a JSON file. A picture, font or other file in it is given by the name of its entry
/// ("cover.png", or "cover.pvr" for compressed texels), and a colour as "#FF8C9F". Create such packages with <see cref="AssetPackageWriter"/>.
/// </remarks>
public sealed class AssetPackage : IDisposable
{
    internal const string ManifestEntry = "assets";

    // Shared by all packages, because building the metadata of the record classes takes longer than reading a record.
    private static readonly JsonSerializerOptions Format = MakeFormat();

    // The package whose record is being read, for the converters below.
    [ThreadStatic]
    private static AssetPackage? _current;

    private readonly QVRPackageParser _parser = new();
    private readonly string _file;
    private List<PackedAsset> _assets = [];

    private AssetPackage(string file) => _file = file;

    /// <summary>Opens a package. Returns null if it is missing or damaged, or has no list of records.</summary>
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

    /// <summary>Reads the first record of this class from a package file. Returns null if there is none or it can't be read.</summary>
    /// <param name="name">The name of the record; empty for any name.</param>
    public static T? Load<T>(string file, string name = "") where T : class
    {
        using var package = Open(file);
        return package?.Load<T>(name);
    }

    /// <summary>Prepares the serializer for these record classes, so that the first read is fast. Can run on a background thread.</summary>
    public static void WarmUp(params IReadOnlyList<Type> records) => JsonFormat.WarmUp([typeof(List<PackedAsset>), .. records], Format);

    /// <inheritdoc cref="Load{T}(string, string)"/>
    public T? Load<T>(string name = "") where T : class =>
        _assets.Find(asset => asset.Kind == typeof(T).Name && (name.Length == 0 || asset.Name == name)) is { } found ? Read<T>(found.Entry) : null;

    public void Dispose() => _parser.Dispose();

    private static JsonSerializerOptions MakeFormat()
    {
        var format = new JsonSerializerOptions(JsonFormat.Standard)
        {
            Converters = { new PictureConverter(), new FileConverter(), new ColorConverter() },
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
            Log.Error($"The entry '{entry}' of the package '{_file}' can't be read as {typeof(T).Name}; it is treated as missing.", e);
            return null;
        }
        finally
        {
            _current = null;
        }
    }

    private sealed class PictureConverter : ReadOnlyConverter<Picture?>
    {
        protected override Picture? Read(string text)
        {
            var picture = _current?._parser.ResourceBytes(text)?.ToSprite(isPvr: text.EndsWith(".pvr", StringComparison.Ordinal));
            if (picture == null) Log.Warn($"The picture '{text}' of the package '{_current?._file}' is missing; nothing is shown in its place.");
            return picture;
        }
    }

    private sealed class FileConverter : ReadOnlyConverter<byte[]?>
    {
        protected override byte[]? Read(string text) => _current?._parser.ResourceBytes(text);
    }

    private sealed class ColorConverter : ReadOnlyConverter<SKColor>
    {
        protected override SKColor Read(string text) => SKColor.TryParse(text, out var color) ? color : throw new JsonException($"'{text}' isn't a colour.");
    }

    private abstract class ReadOnlyConverter<T> : JsonConverter<T>
    {
        public override T? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Read(reader.GetString() ?? throw new JsonException($"A {typeof(T).Name} must be a JSON string."));

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            throw new NotSupportedException("Packages can only be read here, not written.");

        protected abstract T? Read(string text);
    }
}

/// <summary>Builds packages for <see cref="AssetPackage"/>, from records in JSON and the files that they refer to.</summary>
public sealed class AssetPackageWriter
{
    private readonly List<PackedAsset> _assets = [];
    private readonly List<(string Name, Func<byte[]> Read)> _files = [];

    /// <param name="kind">The name of the record's class, without its namespace.</param>
    /// <param name="name">The name of the record; only needed if the package has several records of the same class.</param>
    public AssetPackageWriter Add(string kind, byte[] json, string name = "")
    {
        string entry = $"{kind}{name}.json";
        _assets.Add(new PackedAsset(name, kind, entry));
        return AddFile(entry, () => json);
    }

    /// <summary>Adds a picture or another file. It is read only when the package is written.</summary>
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

/// <summary>An entry in a package's list of records.</summary>
internal sealed record PackedAsset(string Name, string Kind, string Entry);
