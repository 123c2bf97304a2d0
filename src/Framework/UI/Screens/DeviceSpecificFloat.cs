namespace Twinsight.Framework.UI.Screens;

/// <summary>A length or factor for each device.</summary>
public sealed class DeviceSpecificFloat(float phone, float tabletPortrait, float tabletLandscape)
    : DeviceSpecificValue<float>(phone, tabletPortrait, tabletLandscape);
