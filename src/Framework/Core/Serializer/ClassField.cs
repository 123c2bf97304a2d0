using System.Reflection;

namespace Twinsight.Framework.Core;

/// <summary>One declared field of a class, joined with the codec of its type.</summary>
internal sealed record ClassField<TOwner>(
    byte Index,
    QuorSerializer.GetSizeDelegateRef<TOwner> AddSize,
    QuorSerializer.SerializeDelegate<TOwner> Write,
    ClassField<TOwner>.ReadDelegate Read)
{
    public delegate void ReadDelegate(byte[] bytes, ref int offset, SerializationDescription description, TOwner owner);

    public static ClassField<TOwner> Create(MemberInfo member)
    {
        var join = typeof(ClassField<TOwner>).GetMethod(nameof(Join), BindingFlags.Static | BindingFlags.NonPublic);
        return (ClassField<TOwner>)join!.MakeGenericMethod(Declaration.TypeOf(member)).Invoke(null, [member])!; // the method below
    }

    private static ClassField<TOwner> Join<TValue>(MemberInfo member)
    {
        var codec = ValueCodecs.For<TValue>();
        // A missing object is let through: the codec writes an empty one in its place.
        TValue Get(TOwner owner) => (TValue)(member is PropertyInfo property ? property.GetValue(owner) : ((FieldInfo)member).GetValue(owner))!;
        void Set(TOwner owner, TValue value)
        {
            if (member is PropertyInfo property) property.SetValue(owner, value);
            else ((FieldInfo)member).SetValue(owner, value);
        }
        return new(
            Declaration.IndexOf(member),
            (ref size, owner) => codec.AddSize(ref size, Get(owner)),
            (bytes, ref offset, owner) => codec.Write(bytes, ref offset, Get(owner)),
            (bytes, ref offset, description, owner) => Set(owner, codec.Read(bytes, ref offset, description)));
    }
}
