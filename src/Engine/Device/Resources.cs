using System.Text;

namespace Twinsight.Engine;

/// <summary>What is built into the program, by path and type: files that came with it, and things made in code.</summary>
/// <remarks>
/// A path has no ending: <c>Load&lt;Texture&gt;("menu/sky")</c> finds sky.png, sky.jpg or sky.webp in the folder menu. What was
/// loaded is shared and stays as long as the scene or anybody who uses it, so nobody disposes it.
/// </remarks>
public sealed class Resources
{
    private readonly string _folder;
    private readonly Dictionary<Type, (string[] Endings, Func<byte[], object> Read)> _readers = [];
    private readonly Dictionary<(string Path, Type Type), object> _made = [], _read = [];

    // What was read for earlier scenes; somebody may still use it.
    private readonly Dictionary<(string Path, Type Type), WeakReference> _earlier = [];

    internal Resources(string folder)
    {
        _folder = folder;
        AddReader(bytes => Texture.Decode(bytes), ".png", ".jpg", ".webp");
        AddReader(bytes => SvgPicture.Read(new MemoryStream(bytes)), ".svg");
        AddReader(Clip.Decode, ".ogg", ".wav");
        AddReader(Encoding.UTF8.GetString, ".txt", ".json", ".xml", ".csv");
        AddReader(bytes => bytes, "");
    }

    /// <summary>Says how things of a type are read from files with the endings given.</summary>
    public void AddReader<T>(Func<byte[], T> read, params string[] endings) where T : class =>
        _readers[typeof(T)] = (endings, bytes => read(bytes));

    /// <summary>Puts something made in code under a path: a template, a settings object.</summary>
    public void Add<T>(string path, T value) where T : class => _made[(path, typeof(T))] = value;

    /// <summary>The thing of that type at the path; null when there is none.</summary>
    public T? Load<T>(string path) where T : class
    {
        if (Known(path, typeof(T)) is { } known) return (T)known;
        if (Find(typeof(T), path) is not { } file) return null;
        return Keep<T>(path, Read(typeof(T), file));
    }

    /// <summary>The same without holding up the frame: the file is read and decoded beside it.</summary>
    public async Task<T?> LoadAsync<T>(string path) where T : class
    {
        if (Known(path, typeof(T)) is { } known) return (T)known;
        if (Find(typeof(T), path) is not { } file) return null;
        var reading = new TaskCompletionSource<object>();
        App.Current.Workers.Run(() =>
        {
            try
            {
                reading.SetResult(Read(typeof(T), file));
            }
            catch (Exception e)
            {
                reading.SetException(e);
            }
        });
        return Keep<T>(path, await reading.Task);
    }

    /// <summary>Everything of a type below a folder, with its path, in the order of <see cref="Paths"/>.</summary>
    public List<(string Path, T Value)> LoadFolder<T>(string folder) where T : class
    {
        var all = new List<(string, T)>();
        foreach (var path in Paths<T>(folder))
            if (Load<T>(path) is { } value) all.Add((path, value));
        return all;
    }

    /// <summary>
    /// The paths of everything of a type below a folder, without reading it: what is
    /// right in it comes first, each in the order of the names.
    /// </summary>
    public List<string> Paths<T>(string folder) where T : class
    {
        var paths = new SortedSet<string>(StringComparer.Ordinal);
        var start = folder.Length == 0 ? "" : folder + "/";
        foreach (var (path, type) in _made.Keys)
            if (type == typeof(T) && path.StartsWith(start, StringComparison.Ordinal)) paths.Add(path);
        var root = folder.Length == 0 ? _folder : Files.Resolve(_folder, folder);
        if (_readers.TryGetValue(typeof(T), out var reader) && Directory.Exists(root))
        {
            foreach (var file in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories))
            {
                var name = Path.GetRelativePath(root, file).Replace(Path.DirectorySeparatorChar, '/');
                if (Array.Find(reader.Endings, name.EndsWith) is { } ending) paths.Add(start + name[..^ending.Length]);
            }
        }
        return [.. paths.OrderBy(static p => p.Count(static c => c == '/'))];
    }

    /// <summary>Holds on to nothing that was read from a file any more.</summary>
    internal void LetGo()
    {
        foreach (var (key, value) in _read) _earlier[key] = new WeakReference(value);
        _read.Clear();
    }

    private object? Known(string path, Type type)
    {
        if (_made.TryGetValue((path, type), out var known) || _read.TryGetValue((path, type), out known)) return known;
        known = _earlier.GetValueOrDefault((path, type))?.Target;
        if (known != null) _read.Add((path, type), known);
        return known;
    }

    // Two that loaded the same thing at once share the first one.
    private T Keep<T>(string path, object loaded) where T : class
    {
        if (Known(path, typeof(T)) is { } first)
        {
            (loaded as IDisposable)?.Dispose();
            return (T)first;
        }
        _read.Add((path, typeof(T)), loaded);
        return (T)loaded;
    }

    private string? Find(Type type, string path)
    {
        if (!_readers.TryGetValue(type, out var reader)) return null;
        foreach (var ending in reader.Endings)
            if (Files.Resolve(_folder, path + ending) is { } file && File.Exists(file)) return file;
        return null;
    }

    private object Read(Type type, string file)
    {
        try
        {
            return _readers[type].Read(File.ReadAllBytes(file));
        }
        catch (InvalidDataException e)
        {
            throw new InvalidDataException($"The built-in file '{Path.GetRelativePath(_folder, file)}' is damaged.", e);
        }
    }
}
