namespace Twinsight.Framework.UI.Look;

/// <summary>What a text says: the key of a text in all languages, or letters and numbers that are the same in each.</summary>
/// <remarks>A plain string is a key: <c>Buttons.Primary(popup, "common_ok")</c>.</remarks>
public readonly record struct Words
{
    private Words(string text, bool isKey) => (Text, IsKey) = (text, isKey);

    public string Text { get; }

    public bool IsKey { get; }

    /// <summary>Shown as it is.</summary>
    public static Words Plain(string text) => new(text, isKey: false);

    public static implicit operator Words(string key) => new(key, isKey: true);

    public static implicit operator Words(int number) => Plain(Numbers.Text(number));
}
