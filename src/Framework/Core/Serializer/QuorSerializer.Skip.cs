/*
 * Moves the offset past values by following their description, without building any objects.
 * SkipData picks a way by type code; collections and classes call it again for their parts, so the
 * nesting depth is counted in the description that all these calls share. The offset must stand at
 * the value's first byte and ends just after its last.
 */
namespace Twinsight.Framework.Core;

public static partial class QuorSerializer
{
    /// <summary>Goes past one value of a field that the reader does not know.</summary>
    public static void SkipData(byte[] bytes, ref int offset, SerializationDescriptionClassField field, SerializationDescription description)
    {
        description.Enter();
        // The order matters: collection codes are default types too, and FixedSize returns 0 for
        // them and for text.
        if (field.IsCollection) SkipCollection(bytes, ref offset, field, description);
        else if (!field.IsDefaultTypeField) SkipCustomTypeItem(bytes, ref offset, field.Id, description);
        else if (field.Id == TypeCodes.Text) Take(bytes, ref offset, DeserializeUShort(bytes, ref offset));
        else Take(bytes, ref offset, TypeCodes.FixedSize(field.Id));
        description.Leave();
    }

    /// <summary>Goes past the values of all fields from <paramref name="startIndex"/> on.</summary>
    public static void SkipData(
        byte[] bytes, ref int offset, SerializationDescriptionClassField[] fields, int startIndex, SerializationDescription description)
    {
        for (int i = startIndex; i < fields.Length; i++) SkipData(bytes, ref offset, fields[i], description);
    }

    private static void SkipCollection(byte[] bytes, ref int offset, SerializationDescriptionClassField field, SerializationDescription description)
    {
        int count = DeserializeUShort(bytes, ref offset);
        // A byte array needs one step, because its count equals its length in bytes.
        if (field.Id == TypeCodes.Array && field.Subfields[0].Id == TypeCodes.Byte)
        {
            Take(bytes, ref offset, count);
            return;
        }
        for (int i = 0; i < count; i++)
        {
            int start = offset;
            SkipData(bytes, ref offset, field.Subfields, 0, description);
            // Items of an unknown code have no bytes, so the others need no look either.
            if (offset == start) return;
        }
    }

    private static void SkipCustomTypeItem(byte[] bytes, ref int offset, byte id, SerializationDescription description)
    {
        // A class has no stored length, so an undescribed id leaves no way to find the next value.
        var described = description.GetClass(id) ?? throw new InvalidDataException(
            $"{nameof(QuorSerializer)}.{nameof(SkipCustomTypeItem)} Try skip unknown type with id: '{id}'");
        int start = offset;
        SkipData(bytes, ref offset, described.Fields, 0, description);
        ThrowIfStill(start, offset);
    }
}
