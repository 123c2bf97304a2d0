namespace Twinsight.Framework.UI.Screens;

/// <summary>A number for each device, such as the cells in a row.</summary>
public sealed class DeviceSpecificInt(int phone, int tabletPortrait, int tabletLandscape)
    : DeviceSpecificValue<int>(phone, tabletPortrait, tabletLandscape);
