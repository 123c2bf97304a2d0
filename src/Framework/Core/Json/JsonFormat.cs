using System.Collections;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Twinsight.Framework.Core;

/// <summary>The two ways in which the game's JSON is written; every JSON text goes through one of them.</summary>
public static class JsonFormat
{
    /// <summary>
    /// Public fields and properties by their own names, enumerations as numbers, one line, letters of every
    /// language as they are. Numbers in quotes are read too, because servers send both.
    /// </summary>
    public static JsonSerializerOptions Standard { get; } =
        Create(new DefaultJsonTypeInfoResolver { Modifiers = { FillWhatOnlyTheOwnerSets, LeaveOutHoles } });

    /// <summary>As <see cref="Standard"/>, but public fields only.</summary>
    public static JsonSerializerOptions FieldsOnly { get; } =
        Create(new DefaultJsonTypeInfoResolver { Modifiers = { RemoveProperties, LeaveOutHoles } });

    /// <summary>Learns how records of these classes are read, with all that they hold. Whoever reads one first would wait some milliseconds for that.</summary>
    public static void Prepare(params IReadOnlyList<Type> records) => LearnAll(records, Standard);

    /// <summary>Writes and reads an empty one of each as well, which takes longer and leaves less to wait for.</summary>
    /// <param name="rules">How they are read; <see cref="Standard"/> unless given.</param>
    public static void Rehearse(IReadOnlyList<Type> records, JsonSerializerOptions? rules = null)
    {
        foreach (var record in LearnAll(records, rules ?? Standard))
        {
            if (record.Kind != JsonTypeInfoKind.Object || record.Type.IsAbstract) continue;
            try
            {
                JsonSerializer.Deserialize(JsonSerializer.Serialize(JsonSerializer.Deserialize("{}", record), record), record);
            }
            catch (Exception)
            {
                // There is no empty one, or it can't tell all about itself; what was tried until then is learned.
            }
        }
    }

    private static List<JsonTypeInfo> LearnAll(IReadOnlyList<Type> records, JsonSerializerOptions rules)
    {
        var known = new HashSet<Type>();
        var learned = new List<JsonTypeInfo>();
        foreach (var record in records) Learn(record);
        return learned;

        void Learn(Type type)
        {
            if (!known.Add(type)) return;
            var info = rules.GetTypeInfo(type);
            learned.Add(info);
            foreach (var member in info.Properties) Learn(member.PropertyType);
            foreach (var part in type.GenericTypeArguments) Learn(part);
        }
    }

    private static JsonSerializerOptions Create(IJsonTypeInfoResolver resolver)
    {
        var options = new JsonSerializerOptions
        {
            IncludeFields = true,
            Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
            NumberHandling = JsonNumberHandling.AllowReadingFromString
                | JsonNumberHandling.AllowNamedFloatingPointLiterals,
            ReadCommentHandling = JsonCommentHandling.Skip,
            AllowTrailingCommas = true,
            TypeInfoResolver = resolver,
        };
        options.MakeReadOnly();
        return options;
    }

    /// <summary>Such properties are written, so without this a record would lose them when it is read back.</summary>
    private static void FillWhatOnlyTheOwnerSets(JsonTypeInfo type)
    {
        foreach (var member in type.Properties)
        {
            if (member.Set != null || member.AttributeProvider is not PropertyInfo property) continue;
            if (property.GetSetMethod(nonPublic: true) is { } setter) member.Set = (owner, value) => setter.Invoke(owner, [value]);
            // A property that is computed has no such field, and needs none.
            else if (property.DeclaringType?.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic) is { } field)
                member.Set = field.SetValue;
        }
    }

    /// <summary>
    /// A null where the declared type has no place for one is a hole, as damage and careless servers leave them. It says nothing: the record keeps
    /// what it has without it, and a list or a dictionary goes on after it. Only an array, whose places count, has it still; and a constructor gets
    /// it, as for whatever is missing.
    /// </summary>
    private static void LeaveOutHoles(JsonTypeInfo type)
    {
        if (type is { Kind: JsonTypeInfoKind.Enumerable, ElementType.IsValueType: false }) type.OnDeserialized = CloseList;
        for (int i = 0; i < type.Properties.Count; i++)
        {
            var member = type.Properties[i];
            if (member.Set is not { } set) continue;
            if (member.PropertyType.IsValueType)
            {
                bool isAsItIs = member.IsGetNullable || member.CustomConverter != null || member.AssociatedParameter != null;
                if (!isAsItIs) type.Properties[i] = WithPlaceForHole(type, member, set);
                continue;
            }
            bool mayBeNull = member.IsGetNullable;
            bool hasValues = member.PropertyType.GenericTypeArguments is [_, { IsValueType: false }] && member.AttributeProvider is PropertyInfo property
                && new NullabilityInfoContext().Create(property).GenericTypeArguments[1].ReadState == NullabilityState.NotNull;
            if (mayBeNull && !hasValues) continue;
            member.Set = (owner, value) =>
            {
                if (hasValues && value is IDictionary dictionary) CloseDictionary(dictionary);
                if (value != null || mayBeNull) set(owner, value);
            };
        }
    }

    /// <summary>The same member, as if it were a number that may be missing: the others can't even be read from a null.</summary>
    private static JsonPropertyInfo WithPlaceForHole(JsonTypeInfo type, JsonPropertyInfo member, Action<object, object?> set)
    {
        var wider = type.CreateJsonPropertyInfo(typeof(Nullable<>).MakeGenericType(member.PropertyType), member.Name);
        (wider.Get, wider.ShouldSerialize, wider.AttributeProvider) = (member.Get, member.ShouldSerialize, member.AttributeProvider);
        (wider.Order, wider.IsRequired, wider.NumberHandling) = (member.Order, member.IsRequired, member.NumberHandling);
        wider.Set = (owner, value) =>
        {
            if (value != null) set(owner, value);
        };
        return wider;
    }

    private static void CloseDictionary(IDictionary read)
    {
        foreach (DictionaryEntry entry in read)
            if (entry.Value == null) read.Remove(entry.Key);
    }

    private static void CloseList(object read)
    {
        if (read is not IList { IsFixedSize: false } list || !list.Contains(null)) return;
        int kept = 0;
        for (int i = 0; i < list.Count; i++)
            if (list[i] is { } item) list[kept++] = item;
        while (list.Count > kept) list.RemoveAt(list.Count - 1);
    }

    private static void RemoveProperties(JsonTypeInfo type)
    {
        for (int i = type.Properties.Count - 1; i >= 0; i--)
        {
            if (type.Properties[i].AttributeProvider is PropertyInfo)
                type.Properties.RemoveAt(i);
        }
    }
}
