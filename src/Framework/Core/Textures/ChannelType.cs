namespace Twinsight.Framework.Core;

/// <summary>What kind of number each channel of a <see cref="PVRImage"/> is.</summary>
public enum ChannelType
{
    UByte_Norm, SByte_Norm, UByte, SByte, UShort_Norm, Short_Norm, UShort, Short, UInt_Norm, Int_Norm, UInt, Int, Float,
}
