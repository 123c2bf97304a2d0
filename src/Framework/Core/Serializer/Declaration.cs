/*
 * Derives from attributes both the layout of a class in the stream and the facts that ClassField
 * needs to bind a member: its index and its value type. Describe covers a single class, while
 * DescribeAll first follows the field types to collect further classes and then describes them in
 * the order found, root first. The type helpers recurse through arrays and generic arguments, so
 * nested collections need no special case.
 */
using System.Reflection;

namespace Twinsight.Framework.Core;

/// <summary>Reads from the attributes of classes how a stream describes them.</summary>
internal static class Declaration
{
    /// <summary>The fields that belong to the stream, in the order in which they are written.</summary>
    public static List<MemberInfo> FieldsOf(Type type) =>
        type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(member => member.IsDefined(typeof(QuorSerializerFieldAttribute)))
            .OrderBy(IndexOf)
            .ToList();

    public static byte IndexOf(MemberInfo member) =>
        member.GetCustomAttribute<QuorSerializerFieldAttribute>()?.FieldIndex
        ?? throw new ArgumentException($"{member.DeclaringType}.{member.Name} is not declared for streams.");

    public static Type TypeOf(MemberInfo member) => member is PropertyInfo property ? property.PropertyType : ((FieldInfo)member).FieldType;

    public static byte ClassIdOf(Type type) =>
        type.GetCustomAttribute<QuorSerializerClassAttribute>()?.ClassId
        ?? throw new NotSupportedException($"{type} can't be written to a stream: its class is not declared for it.");

    /// <summary>The descriptions of a class and of every class that its fields lead to, each once.</summary>
    public static byte[] DescribeAll(Type root)
    {
        var classes = new List<Type> { root };
        // Classes appended by AddClasses are visited by this same loop, so indirect references are
        // found too.
        for (int i = 0; i < classes.Count; i++)
            foreach (var field in FieldsOf(classes[i])) AddClasses(TypeOf(field), classes);
        return classes.SelectMany(Describe).ToArray();
    }

    /// <summary>A class's description: its id, the count of its fields, and each field's index and type.</summary>
    public static byte[] Describe(Type type)
    {
        // Private members declared in a base class are missing here, since reflection does not
        // return them for a derived type.
        var fields = FieldsOf(type);
        // With id 7, an int at index 0 and a list of strings at index 1, the result is 7, 2, 0,
        // Int, 1, List, Text.
        var description = new List<byte> { ClassIdOf(type), checked((byte)fields.Count) };
        foreach (var field in fields)
        {
            description.Add(IndexOf(field));
            AddTypeCodes(TypeOf(field), description);
        }
        return description.ToArray();
    }

    /// <summary>
    /// A field of a class type adds just that class's id, not its fields, so a class that contains
    /// itself causes no endless recursion.
    /// </summary>
    private static void AddTypeCodes(Type type, List<byte> description)
    {
        description.Add(CodeOf(type));
        foreach (var element in ElementsOf(type)) AddTypeCodes(element, description);
    }

    private static void AddClasses(Type type, List<Type> classes)
    {
        // Elements are visited even if the type itself is not added, so the class inside a list is
        // still found.
        foreach (var element in ElementsOf(type)) AddClasses(element, classes);
        if (!QuorSerializer.IsDefaultType(CodeOf(type)) && !classes.Contains(type)) classes.Add(type);
    }

    private static byte CodeOf(Type type)
    {
        if (type == typeof(bool)) return TypeCodes.Bool;
        if (type == typeof(byte)) return TypeCodes.Byte;
        if (type == typeof(int)) return TypeCodes.Int;
        if (type == typeof(string)) return TypeCodes.Text;
        if (type.IsArray) return TypeCodes.Array;
        if (IsGeneric(type, typeof(List<>))) return TypeCodes.List;
        if (IsGeneric(type, typeof(Dictionary<,>))) return TypeCodes.Dictionary;
        return ClassIdOf(type);
    }

    /// <summary>
    /// Yields the element type of an array, key and value for a dictionary, and nothing for a plain
    /// type, which ends the recursion.
    /// </summary>
    private static Type[] ElementsOf(Type type) =>
        type.GetElementType() is { } element ? [element] : type.GetGenericArguments();

    private static bool IsGeneric(Type type, Type definition) => type.IsGenericType && type.GetGenericTypeDefinition() == definition;
}
