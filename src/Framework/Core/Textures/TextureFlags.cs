namespace Twinsight.Framework.Core;

/// <summary>What else a <see cref="PVRImage"/> says of its texels.</summary>
[Flags]
public enum TextureFlags : uint
{
    No_Flag = 0,
    Pre_Multiplied = 2,
}
