using System.Diagnostics;
using System.Reflection;
using System.Text.Json.Serialization;

namespace Twinsight.Framework.Core;

/// <summary>Switches log tags on and off. All are off at first.</summary>
public sealed class ELog
{
    private static ELog? _current;

    private readonly Dictionary<string, bool> _logs = [];

    [JsonInclude]
    private List<LogPair> _serialized = [];

    /// <summary>Whether messages with this tag are logged; check it before building an expensive message. Always false in release builds.</summary>
    public static bool IsLog(string tag) =>
#if DEBUG
        GetCurrent().IsLogEnabled(tag);
#else
        false;
#endif

    public static ELog GetCurrent() => _current ??= new ELog();

    public static void SetLog(string tag, bool isEnable) => GetCurrent().SetLogEnabled(tag, isEnable);

    /// <summary>Copies the current switches to the list that is serialized to JSON. Does not write a file.</summary>
    public static void Save()
    {
        var current = GetCurrent();
        current._serialized = [.. current._logs.Select(log => new LogPair { Key = log.Key, Value = log.Value })];
    }

    /// <summary>Fills the list with all log tags declared in the program's classes, in alphabetical order.</summary>
    public static void UpdateLogTags(List<string> tags)
    {
        var known = new HashSet<string>();
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            if (assembly.GetName().Name == "Twinsight.Engine") continue;
            foreach (var type in TypesOf(assembly)) known.UnionWith(TagsOf(type));
        }
        tags.Clear();
        tags.AddRange(known);
        tags.Sort();
    }

    public void SetLogEnabled(string tag, bool isEnabled) => _logs[tag] = isEnabled;

    public bool IsLogEnabled(string tag) => _logs.GetValueOrDefault(tag);

    private static IEnumerable<string> TagsOf(Type type)
    {
        if (type.IsEnum) return type.IsDefined(typeof(ELogsEnumAttribute)) ? type.GetEnumNames() : [];
        return type.GetCustomAttribute<ELogAttribute>()?.Tags ?? [];
    }

    private static IEnumerable<Type> TypesOf(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException e)
        {
            // A library may refer to types that are missing on this platform; its other types are still usable.
            return e.Types.OfType<Type>();
        }
    }

    /// <summary>A log tag and whether it is on.</summary>
    public sealed class LogPair
    {
        public string Key = "";
        public bool Value;
    }
}

/// <summary>Declares the log tags that a class uses.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ELogAttribute(string tag, params string[] tags) : Attribute
{
    public string[] Tags { get; } = [tag, .. tags];
}

/// <summary>Declares the values of an enum as log tags.</summary>
[AttributeUsage(AttributeTargets.Enum)]
public sealed class ELogsEnumAttribute : Attribute;

/// <summary>Writes log messages in debug builds only. Messages with a tag are written only if the tag is switched on in <see cref="ELog"/>.</summary>
public static class EDebug
{
    private const string DebugSymbol = "DEBUG";

    [Conditional(DebugSymbol)]
    public static void Log(object? message) => Engine.Log.Info($"{message}");

    [Conditional(DebugSymbol)]
    public static void LogWarning(object? message) => Engine.Log.Warn($"{message}");

    [Conditional(DebugSymbol)]
    public static void LogError(object? message) => Engine.Log.Error($"{message}");

    [Conditional(DebugSymbol)]
    public static void LogException(Exception exception) => Engine.Log.Error(exception.Message, exception);

    [Conditional(DebugSymbol)]
    public static void LogD(string tag, object? message)
    {
        if (ELog.IsLog(tag)) Log($"{tag} {message}");
    }

    [Conditional(DebugSymbol)]
    public static void LogW(string tag, object? message)
    {
        if (ELog.IsLog(tag)) LogWarning($"{tag} {message}");
    }

    [Conditional(DebugSymbol)]
    public static void LogE(string tag, object? message)
    {
        if (ELog.IsLog(tag)) LogError($"{tag} {message}");
    }
}
