namespace GFUI;

/// <summary>Loads built-in resources. Folders can be preloaded, so that their resources are available at once.</summary>
public static class GFResources
{
    private static readonly PerApp<Dictionary<string, Dictionary<string, object>>> Cache = new();

    private static Dictionary<string, Dictionary<string, object>> Folders => Cache.Value ??= [];

    /// <summary>Loads all resources below a folder and keeps them in memory by name. If two share a name, the first is kept.</summary>
    public static void PreloadResources(string dir)
    {
        var objects = new Dictionary<string, object>();
        Add<Texture>(dir, objects);
        Add<Picture>(dir, objects);
        Add<Template>(dir, objects);
        Add<Material>(dir, objects);
        Add<Clip>(dir, objects);
        Add<string>(dir, objects);
        Folders.TryAdd(dir, objects);
    }

    /// <summary>Returns the preloaded resource at a path of folder and name, or null.</summary>
    public static object? FindObject(string path)
    {
        int slash = path.LastIndexOf('/');
        return slash >= 0 && Folders.TryGetValue(path[..slash], out var objects) ? objects.GetValueOrDefault(NameOf(path)) : null;
    }

    /// <summary>Returns the resource at a path, or null. Throws if it was preloaded with another type.</summary>
    public static T? Load<T>(string path) where T : class => (T?)FindObject(path) ?? App.Current.Resources.Load<T>(path);

    /// <summary>Passes the resource at a path to the callback: at once if preloaded, otherwise when loaded.</summary>
    public static void LoadAsync<T>(string path, Action<T>? callback) where T : class
    {
        if (callback != null && FindObject(path) is { } found) callback((T)found);
        else RoutineExecuter.Execute(LoadRoutine(path, callback));
    }

    public static IEnumerator<Wait> LoadRoutine<T>(string path, Action<T>? callback) where T : class
    {
        var loading = App.Current.Resources.LoadAsync<T>(path);
        while (!loading.IsCompleted) yield return Wait.NextFrame;
        if (loading.IsCompletedSuccessfully && loading.Result is { } asset) callback?.Invoke(asset);
        else Log.Error($"'{path}' load failed", loading.Exception);
    }

    private static void Add<T>(string dir, Dictionary<string, object> objects) where T : class
    {
        foreach (var (path, value) in App.Current.Resources.LoadFolder<T>(dir))
        {
            string name = NameOf(path);
            // A picture with its own settings replaces the plain texture of the same name.
            if (typeof(T) == typeof(Picture) && objects.GetValueOrDefault(name) is Texture) objects[name] = value;
            else if (!objects.TryAdd(name, value)) Log.Warn($"PreloadResources Key {name} already exists");
        }
    }

    private static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..];
}
