using System.Diagnostics;
using System.Reflection;
using System.Text.Json.Serialization;

namespace Twinsight.Framework.Core;

/// <summary>The switches of the log tags; at first all are off.</summary>
public sealed class ELog
{
    private static ELog? _current;

    private readonly Dictionary<string, bool> _logs = [];

    [JsonInclude]
    private List<LogPair> _serialized = [];

    /// <summary>Whether lines of a tag are written; modules ask before they make such a line. Players' programs write none.</summary>
    public static bool IsLog(string tag) =>
#if DEBUG
        GetCurrent().IsLogEnabled(tag);
#else
        false;
#endif

    public static ELog GetCurrent() => _current ??= new ELog();

    public static void SetLog(string tag, bool isEnable) => GetCurrent().SetLogEnabled(tag, isEnable);

    /// <summary>Brings the list up to date by which the current switches are written as JSON; it writes nothing itself.</summary>
    public static void Save()
    {
        var current = GetCurrent();
        current._serialized = [.. current._logs.Select(log => new LogPair { Key = log.Key, Value = log.Value })];
    }

    /// <summary>Fills a list with every tag that the program's classes declare, in order of the alphabet.</summary>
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
            // A library may name types of a platform that is not here; the rest of it counts.
            return e.Types.OfType<Type>();
        }
    }

    /// <summary>A tag and its switch.</summary>
    public sealed class LogPair
    {
        public string Key = "";
        public bool Value;
    }
}

/// <summary>Declares the tags under which a class writes its log lines.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ELogAttribute(string tag, params string[] tags) : Attribute
{
    public string[] Tags { get; } = [tag, .. tags];
}

/// <summary>Declares the names of an enumeration's values as log tags.</summary>
[AttributeUsage(AttributeTargets.Enum)]
public sealed class ELogsEnumAttribute : Attribute;

/// <summary>Where modules write their debug lines, for makers alone: a tag's lines once its switch is on, those without a tag always.</summary>
public static class EDebug
{
    private const string Makers = "DEBUG";

    [Conditional(Makers)]
    public static void Log(object? message) => Engine.Log.Info($"{message}");

    [Conditional(Makers)]
    public static void LogWarning(object? message) => Engine.Log.Warn($"{message}");

    [Conditional(Makers)]
    public static void LogError(object? message) => Engine.Log.Error($"{message}");

    [Conditional(Makers)]
    public static void LogException(Exception exception) => Engine.Log.Error(exception.Message, exception);

    [Conditional(Makers)]
    public static void LogD(string tag, object? message)
    {
        if (ELog.IsLog(tag)) Log($"{tag} {message}");
    }

    [Conditional(Makers)]
    public static void LogW(string tag, object? message)
    {
        if (ELog.IsLog(tag)) LogWarning($"{tag} {message}");
    }

    [Conditional(Makers)]
    public static void LogE(string tag, object? message)
    {
        if (ELog.IsLog(tag)) LogError($"{tag} {message}");
    }
}
