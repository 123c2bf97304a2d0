namespace Twinsight.Engine;

/// <summary>What decides how many cells stand side by side in a grid.</summary>
public enum GridLimit { Room, Columns, Rows }
