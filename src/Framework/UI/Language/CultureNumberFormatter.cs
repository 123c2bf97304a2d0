using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Formats numbers for the current language.</summary>
public sealed class CultureNumberFormatter(ILocalizationFileProvider provider)
{
    private NumberFormatInfo _format = NumberFormatInfo.InvariantInfo;

    /// <param name="pattern">A .NET number format; "N0" groups the digits and omits the fraction.</param>
    public string FormatNumber<T>(T value, string pattern) where T : struct, INumber<T> => value.ToString(pattern, _format);

    /// <summary>Reads the number separators of the current language.</summary>
    public void ConfigureCultureInfo()
    {
        var format = (NumberFormatInfo)NumberFormatInfo.InvariantInfo.Clone();
        if (provider.GetSeparator(SeparatorType.NumberGroupSeparator) is { Length: > 0 } group) format.NumberGroupSeparator = group;
        if (provider.GetSeparator(SeparatorType.NumberDecimalSeparator) is { Length: > 0 } point) format.NumberDecimalSeparator = point;
        _format = format;
    }
}

/// <summary>The number separators of all languages that differ from English.</summary>
public sealed class CultureInfoConfig
{
    public List<CultureInfoData>? CulturesInfo { get; init; }

    /// <summary>Reads the separators that are installed with the program.</summary>
    public static CultureInfoConfig? Load() => JsonSerializer.Deserialize<CultureInfoConfig>(
        File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "texts", "separators.json")), JsonFormat.Standard);
}

/// <summary>The number separators of some languages.</summary>
/// <param name="languageCode">The codes of all these languages in a single string.</param>
public sealed record CultureInfoData(string languageCode, List<SeparatorInfo>? separators);

/// <summary>A number separator of a language.</summary>
public sealed record SeparatorInfo(SeparatorType type, string separator);

/// <summary>The type of a separator: between groups of three digits, or before the fraction.</summary>
public enum SeparatorType { NumberGroupSeparator = 0, NumberDecimalSeparator = 1 }
