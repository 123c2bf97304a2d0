namespace Twinsight.Engine;

/// <summary>What a fitted node takes from its content.</summary>
public enum Fit { None, Minimum, Preferred }
