namespace Twinsight.Framework.UI.Screens;

/// <summary>A size or place for each device.</summary>
public sealed class DeviceSpecificVector2(Vector2 phone, Vector2 tabletPortrait, Vector2 tabletLandscape)
    : DeviceSpecificValue<Vector2>(phone, tabletPortrait, tabletLandscape);
