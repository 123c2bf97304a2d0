namespace Twinsight.Engine;

/// <summary>Prepares Arabic for a text field.</summary>
public static class ArabicText { }
