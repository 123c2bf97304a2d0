namespace Twinsight.Framework.Core;

/// <summary>Tells the modules which of their interfaces to show.</summary>
public interface IDeviceTypeProvider
{
    bool IsTablet();
}
