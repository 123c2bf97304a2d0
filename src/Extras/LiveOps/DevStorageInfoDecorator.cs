namespace Twinsight.LiveOps;

/// <summary>Lets makers see what a full disk does to the events: as long as it is, no pack fits on it.</summary>
public sealed class DevStorageInfoDecorator(IStorageInfoProvider storage) : IStorageInfoProvider
{
    public bool IsDiskFull { get; set; }

    public ulong GetAvailableSpace() => IsDiskFull ? 0 : storage.GetAvailableSpace();
}
