using System.Globalization;

namespace Twinsight.Framework.Core;

/// <summary>There is too little room on the disk; both sizes are in bytes.</summary>
public class StorageFallbackData : IFallbackData
{
    public virtual int Code => 10001;

    public long RequiredStorageSpace { get; set; }

    public long AvailableSpace { get; set; }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $$"""{"Code": {{Code}},"Available":{{AvailableSpace}},"Required":{{RequiredStorageSpace}}}""");
}
