using System.Globalization;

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
