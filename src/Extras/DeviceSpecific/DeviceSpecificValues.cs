namespace Twinsight.Framework.UI.Screens;

/// <summary>A measure that depends on the device: one for phones, and one for tablets for each way of holding them.</summary>
public class DeviceSpecificValue<T>(T phone, T tabletPortrait, T tabletLandscape)
{
    /// <summary>The one of this moment; to be read again after a turn of the screen.</summary>
    public T Value => !ScreenUtils.IsTablet ? phone : ScreenUtils.IsLandscape ? tabletLandscape : tabletPortrait;
}

/// <summary>A length or factor for each device.</summary>
public sealed class DeviceSpecificFloat(float phone, float tabletPortrait, float tabletLandscape)
    : DeviceSpecificValue<float>(phone, tabletPortrait, tabletLandscape);

/// <summary>A number for each device, such as the cells in a row.</summary>
public sealed class DeviceSpecificInt(int phone, int tabletPortrait, int tabletLandscape)
    : DeviceSpecificValue<int>(phone, tabletPortrait, tabletLandscape);

/// <summary>A size or place for each device.</summary>
public sealed class DeviceSpecificVector2(Vector2 phone, Vector2 tabletPortrait, Vector2 tabletLandscape)
    : DeviceSpecificValue<Vector2>(phone, tabletPortrait, tabletLandscape);

/// <summary>The place and size of a node on each device.</summary>
public sealed class DeviceSpecificRectNode(RectNodeSettings phone, RectNodeSettings tabletPortrait, RectNodeSettings tabletLandscape)
    : DeviceSpecificValue<RectNodeSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(Node rect)
    {
        var settings = Value;
        rect.AnchorMin = settings.AnchorMin;
        rect.AnchorMax = settings.AnchorMax;
        rect.Pivot = settings.Pivot;
        rect.Extra = settings.SizeDelta;
        rect.Offset = settings.AnchoredPosition;
    }
}

/// <summary>The layout of a grid for each device.</summary>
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

/// <summary>The room that an element wants on each device.</summary>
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

/// <summary>The layout of a row or column for each device.</summary>
public sealed class DeviceSpecificLayoutGroupSettings(LayoutGroupSettings phone, LayoutGroupSettings tabletPortrait, LayoutGroupSettings tabletLandscape)
    : DeviceSpecificValue<LayoutGroupSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(Chain group)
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
