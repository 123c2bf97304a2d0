namespace Twinsight.Framework.Core;

/// <summary>What a stream holds and where its two sections lie.</summary>
public readonly record struct SerializationHeader(
    ushort PayloadType,
    ushort PayloadVersion,
    uint DescriptionPointer,
    ushort DescriptionLength,
    uint ContentPointer,
    uint ContentLength);
