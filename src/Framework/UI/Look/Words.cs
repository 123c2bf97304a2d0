using System.Globalization;

namespace Twinsight.Framework.UI.Look;

/// <summary>What a text says: the key of a text in all languages, or letters and numbers that are the same in each.</summary>
/// <remarks>A plain string is a key: <c>Buttons.Primary(popup, "common_ok")</c>.</remarks>
public readonly record struct Words
{
    private Words(string text, bool isKey, object[]? values = null) => (Text, IsKey, Values) = (text, isKey, values);

    public string Text { get; }

    public bool IsKey { get; }

    /// <summary>Take the places of {0}, {1} and so on in the text of the key.</summary>
    internal object[]? Values { get; }

    /// <summary>Shown as it is; only Arabic letters are joined and put in order.</summary>
    public static Words Plain(string text) => new(text, isKey: false);

    /// <summary>A text with something filled in, which may be words of its own: <c>Words.With("content_level", 12)</c>.</summary>
    public static Words With(string key, params object[] values) => new(key, isKey: true, values);

    /// <summary>What they say in the current language.</summary>
    internal string Said => LocalizationController.Instance is { } language ? In(language) : Text;

    /// <summary>What they say in a language.</summary>
    internal string In(LocalizationController language)
    {
        if (!IsKey) return Text;
        var text = language.GetValueByKey(Text);
        return Values == null
            ? text
            : string.Format(CultureInfo.InvariantCulture, text, [.. Values.Select(value => value is Words words ? words.In(language) : value)]);
    }

    public static implicit operator Words(string key) => new(key, isKey: true);

    public static implicit operator Words(int number) => Plain(Numbers.Text(number));
}

/// <summary>Writes numbers as the current language does: 2,450 or 2.450.</summary>
public static class Numbers
{
    public static string Text(int number)
    {
        if (LocalizationController.Instance is not { } language) return number.ToString("N0", CultureInfo.InvariantCulture);
        var text = language.NumberFormatter.FormatNumber(number, "N0");
        return language.UseHindu && language.IsArabic() ? ArabicText.Shape(text, easternDigits: true) : text;
    }

    /// <summary>
    /// A time in two units, such as "2d 05h", or "2 Tage 5 Std." where they are written as words, with a space before them.
    /// A unit with a bar has one form for 1 and another for all else: " Tag| Tage".
    /// </summary>
    public static string Time(int first, string firstUnit, int second, string secondUnit)
    {
        int bar = firstUnit.IndexOf('|');
        if (bar >= 0) firstUnit = first == 1 ? firstUnit[..bar] : firstUnit[(bar + 1)..];
        return string.Create(CultureInfo.InvariantCulture, $"{first}{firstUnit} {second.ToString(secondUnit.StartsWith(' ') ? "0" : "00", CultureInfo.InvariantCulture)}{secondUnit}");
    }
}
