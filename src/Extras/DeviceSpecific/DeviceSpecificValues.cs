namespace Twinsight.Framework.UI.Screens;

/// <summary>A value that differs between phones, tablets in portrait and tablets in landscape.</summary>
public class DeviceSpecificValue<T>(T phone, T tabletPortrait, T tabletLandscape)
{
    /// <summary>The value for the current device and orientation; read it again after the screen is rotated.</summary>
    public T Value => !ScreenUtils.IsTablet ? phone : ScreenUtils.IsLandscape ? tabletLandscape : tabletPortrait;
}

/// <summary>A length or factor per device.</summary>
public sealed class DeviceSpecificFloat(float phone, float tabletPortrait, float tabletLandscape)
    : DeviceSpecificValue<float>(phone, tabletPortrait, tabletLandscape);

/// <summary>A whole number per device, such as the number of cells in a row.</summary>
public sealed class DeviceSpecificInt(int phone, int tabletPortrait, int tabletLandscape)
    : DeviceSpecificValue<int>(phone, tabletPortrait, tabletLandscape);

/// <summary>A size or position per device.</summary>
public sealed class DeviceSpecificVector2(Vector2 phone, Vector2 tabletPortrait, Vector2 tabletLandscape)
    : DeviceSpecificValue<Vector2>(phone, tabletPortrait, tabletLandscape);

/// <summary>The position and size of a node per device.</summary>
public sealed class DeviceSpecificRectNode(RectNodeSettings phone, RectNodeSettings tabletPortrait, RectNodeSettings tabletLandscape)
    : DeviceSpecificValue<RectNodeSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(Node rect)
    {
        var settings = Value;
        rect.AnchorMin = settings.AnchorMin;
        rect.AnchorMax = settings.AnchorMax;
        rect.Pivot = settings.Pivot;
        rect.ExtraSize = settings.SizeDelta;
        rect.Offset = settings.AnchoredPosition;
    }
}

/// <summary>The layout of a grid per device.</summary>
public sealed class DeviceSpecificGridLayoutSettings(GridSettings phone, GridSettings tabletPortrait, GridSettings tabletLandscape)
    : DeviceSpecificValue<GridSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(Grid grid)
    {
        var settings = Value;
        grid.Padding = settings.Padding;
        grid.Spacing = settings.Spacing;
        grid.Cell = settings.CellSize;
        grid.Start = settings.StartCorner;
        grid.Align = settings.ChildAlignment;
        grid.DownFirst = settings.DownFirst;
        grid.Limit = settings.Constraint;
        grid.Count = settings.ConstraintCount;
    }
}

/// <summary>The minimum, preferred and flexible size of an element per device.</summary>
public sealed class DeviceSpecificLayoutElementSettings(
    LayoutElementSettings phone, LayoutElementSettings tabletPortrait, LayoutElementSettings tabletLandscape)
    : DeviceSpecificValue<LayoutElementSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(LayoutItem element)
    {
        var settings = Value;
        element.MinWidth = settings.MinWidth;
        element.PreferredWidth = settings.PreferredWidth;
        element.FlexibleWidth = settings.FlexibleWidth;
        element.MinHeight = settings.MinHeight;
        element.PreferredHeight = settings.PreferredHeight;
        element.FlexibleHeight = settings.FlexibleHeight;
        element.Priority = settings.LayoutPriority;
    }
}

/// <summary>The layout of a row or column per device.</summary>
public sealed class DeviceSpecificLayoutGroupSettings(LayoutGroupSettings phone, LayoutGroupSettings tabletPortrait, LayoutGroupSettings tabletLandscape)
    : DeviceSpecificValue<LayoutGroupSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(LinearLayout group)
    {
        var settings = Value;
        group.Spacing = settings.Spacing;
        group.Padding = settings.Padding;
        group.ControlWidth = settings.ChildControlWidth;
        group.ControlHeight = settings.ChildControlHeight;
        group.ExpandWidth = settings.ChildForceExpandWidth;
        group.ExpandHeight = settings.ChildForceExpandHeight;
    }
}
