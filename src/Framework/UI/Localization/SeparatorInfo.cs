namespace Twinsight.Framework.UI.Localization;

/// <summary>One separator of a language's numbers.</summary>
public sealed record SeparatorInfo(SeparatorType type, string separator);
