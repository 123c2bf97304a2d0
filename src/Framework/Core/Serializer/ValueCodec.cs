namespace Twinsight.Framework.Core;

/// <summary>How values of one type are sized, written and read.</summary>
internal sealed record ValueCodec<T>(
    QuorSerializer.GetSizeDelegateRef<T> AddSize,
    QuorSerializer.SerializeDelegate<T> Write,
    QuorSerializer.DeserializeDelegateDesc<T> Read);
