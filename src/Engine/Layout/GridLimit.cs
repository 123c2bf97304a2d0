namespace Twinsight.Engine;

/// <summary>What limits the number of cells in a line of a grid: the available space, or a fixed number of columns or rows.</summary>
public enum GridLimit { Room, Columns, Rows }
