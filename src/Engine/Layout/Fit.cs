namespace Twinsight.Engine;

/// <summary>Which size of its content a fitted node takes.</summary>
public enum Fit { None, Minimum, Preferred }
