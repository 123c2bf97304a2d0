using System.Collections;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Twinsight.Framework.Core;

/// <summary>The JSON options of the game. All JSON is read and written with one of them.</summary>
public static class JsonFormat
{
    /// <summary>
    /// The default options: public fields and properties under their own names, enums as numbers, no line breaks,
    /// no escaping of non-ASCII letters. Numbers in quotes can be read too, because some servers send them.
    /// </summary>
    public static JsonSerializerOptions Standard { get; } =
        Create(new DefaultJsonTypeInfoResolver { Modifiers = { UsePrivateSetters, IgnoreInvalidNulls } });

    /// <summary>Like <see cref="Standard"/>, but with public fields only.</summary>
    public static JsonSerializerOptions FieldsOnly { get; } =
        Create(new DefaultJsonTypeInfoResolver { Modifiers = { RemoveProperties, IgnoreInvalidNulls } });

    /// <summary>Prepares the serializer for these classes and their members. Without this, the first read of a class takes some milliseconds longer.</summary>
    public static void Prepare(params IReadOnlyList<Type> records) => LoadTypeInfos(records, Standard);

    /// <summary>Like <see cref="Prepare"/>, but also writes and reads an empty object of each class, so that the first real use is even faster.</summary>
    /// <param name="rules">The options to prepare; <see cref="Standard"/> by default.</param>
    public static void WarmUp(IReadOnlyList<Type> records, JsonSerializerOptions? rules = null)
    {
        foreach (var record in LoadTypeInfos(records, rules ?? Standard))
        {
            if (record.Kind != JsonTypeInfoKind.Object || record.Type.IsAbstract) continue;
            try
            {
                JsonSerializer.Deserialize(JsonSerializer.Serialize(JsonSerializer.Deserialize("{}", record), record), record);
            }
            catch (Exception)
            {
                // Some classes can't be created from an empty JSON object. The metadata built before the exception is still useful.
            }
        }
    }

    private static List<JsonTypeInfo> LoadTypeInfos(IReadOnlyList<Type> records, JsonSerializerOptions rules)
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

    /// <summary>Lets the serializer set properties without a public setter. They are written to the JSON and would otherwise be lost when reading it.</summary>
    private static void UsePrivateSetters(JsonTypeInfo type)
    {
        foreach (var member in type.Properties)
        {
            if (member.Set != null || member.AttributeProvider is not PropertyInfo property) continue;
            if (property.GetSetMethod(nonPublic: true) is { } setter) member.Set = (owner, value) => setter.Invoke(owner, [value]);
            // Computed properties have no backing field and don't have to be set.
            else if (property.DeclaringType?.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic) is { } field)
                member.Set = field.SetValue;
        }
    }

    /// <summary>
    /// Ignores null in the JSON where the declared type does not allow it, as damaged files and some servers
    /// contain it. A property keeps its default value, and lists and dictionaries drop the entry. Arrays keep
    /// the null, because their positions matter, and constructors receive it like a missing value.
    /// </summary>
    private static void IgnoreInvalidNulls(JsonTypeInfo type)
    {
        if (type is { Kind: JsonTypeInfoKind.Enumerable, ElementType.IsValueType: false }) type.OnDeserialized = RemoveNulls;
        for (int i = 0; i < type.Properties.Count; i++)
        {
            var member = type.Properties[i];
            if (member.Set is not { } set) continue;
            if (member.PropertyType.IsValueType)
            {
                bool isAsItIs = member.IsGetNullable || member.CustomConverter != null || member.AssociatedParameter != null;
                if (!isAsItIs) type.Properties[i] = WithNullableType(type, member, set);
                continue;
            }
            bool mayBeNull = member.IsGetNullable;
            bool hasValues = member.PropertyType.GenericTypeArguments is [_, { IsValueType: false }] && member.AttributeProvider is PropertyInfo property
                && new NullabilityInfoContext().Create(property).GenericTypeArguments[1].ReadState == NullabilityState.NotNull;
            if (mayBeNull && !hasValues) continue;
            member.Set = (owner, value) =>
            {
                if (hasValues && value is IDictionary dictionary) RemoveNullEntries(dictionary);
                if (value != null || mayBeNull) set(owner, value);
            };
        }
    }

    /// <summary>Returns the same property with a nullable type, because the serializer can't read null into a plain value type.</summary>
    private static JsonPropertyInfo WithNullableType(JsonTypeInfo type, JsonPropertyInfo member, Action<object, object?> set)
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

    private static void RemoveNullEntries(IDictionary read)
    {
        foreach (DictionaryEntry entry in read)
            if (entry.Value == null) read.Remove(entry.Key);
    }

    private static void RemoveNulls(object read)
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
