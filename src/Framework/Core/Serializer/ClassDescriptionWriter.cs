/*
 * Turns a class's serializer attributes into the bytes that tell a reader how its fields are
 * stored. DescribeAll starts with a root class, gathers the classes that its fields lead to, and
 * joins the bytes that Describe yields for each. Both rely on FieldsOf for the fields and on
 * CodeOf for the byte of a type. Nothing is cached here, so reflection runs again on each call.
 */
using System.Reflection;

namespace Twinsight.Framework.Core;

/// <summary>Creates the binary description of a class from its serializer attributes.</summary>
internal static class ClassDescriptionWriter
{
    /// <summary>Returns the members that are serialized, in the order of their indexes.</summary>
    public static List<MemberInfo> FieldsOf(Type type) =>
        type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(member => member.IsDefined(typeof(QuorSerializerFieldAttribute)))
            .OrderBy(IndexOf)
            .ToList();

    public static byte IndexOf(MemberInfo member) =>
        member.GetCustomAttribute<QuorSerializerFieldAttribute>()?.FieldIndex
        ?? throw new ArgumentException($"{member.DeclaringType}.{member.Name} has no serialization declaration.");

    public static Type TypeOf(MemberInfo member) => member is PropertyInfo property ? property.PropertyType : ((FieldInfo)member).FieldType;

    public static byte ClassIdOf(Type type) =>
        type.GetCustomAttribute<QuorSerializerClassAttribute>()?.ClassId
        ?? throw new NotSupportedException($"{type} can't be serialized: the class has no serialization declaration.");

    /// <summary>Returns the descriptions of a class and of all classes used by its fields, each once.</summary>
    public static byte[] DescribeAll(Type root)
    {
        var classes = new List<Type> { root };
        // The list grows while it is walked, so the loop goes by index; a foreach over it would
        // throw once a class is added.
        for (int i = 0; i < classes.Count; i++)
            foreach (var field in FieldsOf(classes[i])) AddClasses(TypeOf(field), classes);
        return classes.SelectMany(Describe).ToArray();
    }

    /// <summary>Returns the description of one class: its id, the number of fields, and the index and type of each field.</summary>
    public static byte[] Describe(Type type)
    {
        var fields = FieldsOf(type);
        // The class id must stay first, because GeneratedClass takes its ClassId from byte 0. More
        // than 255 fields throw an OverflowException instead of wrapping the count.
        var description = new List<byte> { ClassIdOf(type), checked((byte)fields.Count) };
        foreach (var field in fields)
        {
            description.Add(IndexOf(field));
            AddTypeCodes(TypeOf(field), description);
        }
        return description.ToArray();
    }

    /// <summary>
    /// A type comes before its elements, depth first: a dictionary from string to a list of int
    /// gives Dictionary, Text, List, Int.
    /// </summary>
    private static void AddTypeCodes(Type type, List<byte> description)
    {
        description.Add(CodeOf(type));
        foreach (var element in ElementsOf(type)) AddTypeCodes(element, description);
    }

    private static void AddClasses(Type type, List<Type> classes)
    {
        foreach (var element in ElementsOf(type)) AddClasses(element, classes);
        // The Contains check also ends the walk when classes refer to each other or to themselves.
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
        // A type without a code above needs a class declaration; float, for example, ends in the
        // exception of ClassIdOf.
        return ClassIdOf(type);
    }

    private static Type[] ElementsOf(Type type) =>
        type.GetElementType() is { } element ? [element] : type.GetGenericArguments();

    private static bool IsGeneric(Type type, Type definition) => type.IsGenericType && type.GetGenericTypeDefinition() == definition;
}
