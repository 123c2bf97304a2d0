namespace Twinsight.LiveOps;

/// <summary>Simulates a full disk for developers: while <see cref="IsDiskFull"/> is set, no event package can be stored.</summary>
public sealed class DevStorageInfoDecorator(IStorageInfoProvider storage) : IStorageInfoProvider
{
    public bool IsDiskFull { get; set; }

    public ulong GetAvailableSpace() => IsDiskFull ? 0 : storage.GetAvailableSpace();
}
