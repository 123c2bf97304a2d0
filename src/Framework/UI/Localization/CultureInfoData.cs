namespace Twinsight.Framework.UI.Localization;

/// <summary>How some languages write their numbers.</summary>
/// <param name="languageCode">All their codes in one text.</param>
public sealed record CultureInfoData(string languageCode, List<SeparatorInfo>? separators);
