namespace Twinsight.Framework.UI.Localization;

/// <summary>What a separator stands between: groups of three digits, or the whole part and the fraction.</summary>
public enum SeparatorType { NumberGroupSeparator = 0, NumberDecimalSeparator = 1 }
