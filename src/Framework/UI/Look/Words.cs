using System.Globalization;

namespace Twinsight.Framework.UI.Look;

/// <summary>A text to display: either the key of a translated text, or a plain text that is the same in all languages.</summary>
/// <remarks>A string is converted as a key: <c>Buttons.Primary(popup, "common_ok")</c>.</remarks>
public readonly record struct Words
{
    private Words(string text, bool isKey, object[]? values = null) => (Text, IsKey, Values) = (text, isKey, values);

    public string Text { get; }

    public bool IsKey { get; }

    /// <summary>The values for the placeholders {0}, {1} and so on in the translated text.</summary>
    internal object[]? Values { get; }

    /// <summary>Creates a text that is not translated. Arabic letters are still joined and ordered for display.</summary>
    public static Words Plain(string text) => new(text, isKey: false);

    /// <summary>Creates a translated text with values for its placeholders: <c>Words.Format("content_level", 12)</c>. Values can be translated too.</summary>
    public static Words Format(string key, params object[] values) => new(key, isKey: true, values);

    /// <summary>The text in the current language.</summary>
    internal string CurrentText => LocalizationController.Instance is { } language ? In(language) : Text;

    /// <summary>Returns the text in the given language.</summary>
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

/// <summary>Formats numbers for the current language, such as 2,450 or 2.450.</summary>
public static class Numbers
{
    public static string Text(int number)
    {
        if (LocalizationController.Instance is not { } language) return number.ToString("N0", CultureInfo.InvariantCulture);
        var text = language.NumberFormatter.FormatNumber(number, "N0");
        return language.UseHindu && language.IsArabic() ? ArabicText.Shape(text, easternDigits: true) : text;
    }

    /// <summary>
    /// Returns a duration in two units, such as "2d 05h". A unit that is written as a word starts with a space, as in "2 Tage
    /// 5 Std.". If it contains a bar, the first form is used for 1 and the second for all other numbers: " Tag| Tage".
    /// </summary>
    public static string Time(int first, string firstUnit, int second, string secondUnit)
    {
        int bar = firstUnit.IndexOf('|');
        if (bar >= 0) firstUnit = first == 1 ? firstUnit[..bar] : firstUnit[(bar + 1)..];
        return string.Create(CultureInfo.InvariantCulture, $"{first}{firstUnit} {second.ToString(secondUnit.StartsWith(' ') ? "0" : "00", CultureInfo.InvariantCulture)}{secondUnit}");
    }
}
