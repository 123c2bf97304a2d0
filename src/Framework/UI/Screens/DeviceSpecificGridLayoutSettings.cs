/*
 * Copies the settings chosen for the present device and orientation onto a grid, which keeps them
 * until Apply is called again.
 */
namespace Twinsight.Framework.UI.Screens;

/// <summary>The layout of a grid for each device.</summary>
public sealed class DeviceSpecificGridLayoutSettings(GridSettings phone, GridSettings tabletPortrait, GridSettings tabletLandscape)
    : DeviceSpecificValue<GridSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(Grid grid)
    {
        // Read once, because Value chooses anew at each read; so all the fields come from one
        // choice.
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
