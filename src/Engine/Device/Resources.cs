using System.Text;

namespace Twinsight.Engine;

/// <summary>Loads the files that came with the program, and holds objects made in code, by path and type.</summary>
/// <remarks>
/// Paths have no file extension: <c>Load&lt;Texture&gt;("menu/sky")</c> finds sky.png, sky.jpg or sky.webp in the folder menu. Loaded objects
/// are shared and stay in memory while the scene lasts or they are in use, so callers must not dispose them.
/// </remarks>
public sealed class Resources
{
    private readonly string _folder;
    private readonly Dictionary<Type, (string[] Endings, Func<byte[], object> Read)> _readers = [];
    private readonly Dictionary<(string Path, Type Type), object> _added = [], _read = [];

    // Objects loaded in earlier scenes, which may still be in use.
    private readonly Dictionary<(string Path, Type Type), WeakReference> _released = [];

    internal Resources(string folder)
    {
        _folder = folder;
        AddReader(bytes => Texture.Decode(bytes), ".png", ".jpg", ".webp");
        AddReader(bytes => SvgPicture.Read(new MemoryStream(bytes)), ".svg");
        AddReader(Clip.Decode, ".ogg", ".wav");
        AddReader(Encoding.UTF8.GetString, ".txt", ".json", ".xml", ".csv");
        AddReader(bytes => bytes, "");
    }

    /// <summary>Registers a function that reads objects of a type from files with the given extensions.</summary>
    public void AddReader<T>(Func<byte[], T> read, params string[] endings) where T : class =>
        _readers[typeof(T)] = (endings, bytes => read(bytes));

    /// <summary>Adds an object made in code under a path, such as a template or settings.</summary>
    public void Add<T>(string path, T value) where T : class => _added[(path, typeof(T))] = value;

    /// <summary>Returns the object of that type at the path, or null when there is none.</summary>
    public T? Load<T>(string path) where T : class
    {
        if (FindLoaded(path, typeof(T)) is { } known) return (T)known;
        if (Find(typeof(T), path) is not { } file) return null;
        return AddLoaded<T>(path, Read(typeof(T), file));
    }

    /// <summary>Loads an object like <see cref="Load{T}"/>, but reads and decodes the file on another thread.</summary>
    public async Task<T?> LoadAsync<T>(string path) where T : class
    {
        if (FindLoaded(path, typeof(T)) is { } known) return (T)known;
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
        return AddLoaded<T>(path, await reading.Task);
    }

    /// <summary>Loads all objects of a type below a folder, with their paths, in the order of <see cref="Paths"/>.</summary>
    public List<(string Path, T Value)> LoadFolder<T>(string folder) where T : class
    {
        var all = new List<(string, T)>();
        foreach (var path in Paths<T>(folder))
            if (Load<T>(path) is { } value) all.Add((path, value));
        return all;
    }

    /// <summary>
    /// Returns the paths of all objects of a type below a folder, without loading them. Files directly in the folder come first; each depth is
    /// sorted by name.
    /// </summary>
    public List<string> Paths<T>(string folder) where T : class
    {
        var paths = new SortedSet<string>(StringComparer.Ordinal);
        var start = folder.Length == 0 ? "" : folder + "/";
        foreach (var (path, type) in _added.Keys)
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

    /// <summary>Releases all objects that were read from files, except those still in use.</summary>
    internal void ReleaseUnused()
    {
        foreach (var (key, value) in _read) _released[key] = new WeakReference(value);
        _read.Clear();
    }

    private object? FindLoaded(string path, Type type)
    {
        if (_added.TryGetValue((path, type), out var known) || _read.TryGetValue((path, type), out known)) return known;
        known = _released.GetValueOrDefault((path, type))?.Target;
        if (known != null) _read.Add((path, type), known);
        return known;
    }

    // When two callers load the same object at once, both get the first one.
    private T AddLoaded<T>(string path, object loaded) where T : class
    {
        if (FindLoaded(path, typeof(T)) is { } first)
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
