namespace Twinsight.Framework.Core;

/// <summary>The bytes by which a stream says what its values are; those below <see cref="Bool"/> are class ids.</summary>
internal static class TypeCodes
{
    public const byte Bool = 200;
    public const byte Byte = 201;
    public const byte Int = 204;
    public const byte Text = 208;
    public const byte Array = 209;
    public const byte List = 210;
    public const byte Dictionary = 211;

    /// <summary>The size of a value whose code tells it; a code that is none of the format's has no bytes.</summary>
    public static int FixedSize(byte code) => code switch
    {
        Bool or Byte => 1,
        202 or 203 or 212 => 2,
        Int or 205 or 213 => 4,
        206 or 207 or 214 => 8,
        _ => 0,
    };
}
