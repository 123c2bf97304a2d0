using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Writes numbers as the current language does.</summary>
public sealed class CultureNumberFormatter(ILocalizationFileProvider provider)
{
    private NumberFormatInfo _format = NumberFormatInfo.InvariantInfo;

    /// <param name="pattern">"N0" groups the digits and leaves out the fraction.</param>
    public string FormatNumber<T>(T value, string pattern) where T : struct, INumber<T> => value.ToString(pattern, _format);

    /// <summary>Takes the separators of the language that is current now.</summary>
    public void ConfigureCultureInfo()
    {
        var format = (NumberFormatInfo)NumberFormatInfo.InvariantInfo.Clone();
        if (provider.GetSeparator(SeparatorType.NumberGroupSeparator) is { Length: > 0 } group) format.NumberGroupSeparator = group;
        if (provider.GetSeparator(SeparatorType.NumberDecimalSeparator) is { Length: > 0 } point) format.NumberDecimalSeparator = point;
        _format = format;
    }
}

/// <summary>The separators of numbers, for the languages that differ from English.</summary>
public sealed class CultureInfoConfig
{
    public List<CultureInfoData>? CulturesInfo { get; init; }

    /// <summary>Reads the separators that came with the program.</summary>
    public static CultureInfoConfig? Load() => JsonSerializer.Deserialize<CultureInfoConfig>(
        File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "texts", "separators.json")), JsonFormat.Standard);
}

/// <summary>How some languages write their numbers.</summary>
/// <param name="languageCode">All their codes in one text.</param>
public sealed record CultureInfoData(string languageCode, List<SeparatorInfo>? separators);

/// <summary>One separator of a language's numbers.</summary>
public sealed record SeparatorInfo(SeparatorType type, string separator);

/// <summary>What a separator stands between: groups of three digits, or the whole part and the fraction.</summary>
public enum SeparatorType { NumberGroupSeparator = 0, NumberDecimalSeparator = 1 }
