namespace Twinsight.Framework.UI.Look;

/// <summary>Creates labels in the game's text styles: <c>Labels.H2(card, "settings_title")</c>.</summary>
/// <remarks>A label is as large as its text if there is room for it. Otherwise the text wraps, and words longer than a line are shrunk.</remarks>
public static class Labels
{
    private const float Smallest = 11;

    public static Text Display(Node parent, Words words) => Put(parent, Measures.Of(TypeStyle.Display, phone: TypeStyle.Display.WithSize(34)), words);

    public static Text H1(Node parent, Words words) => Put(parent, TypeStyle.H1, words);

    public static Text H2(Node parent, Words words) => Put(parent, TypeStyle.H2, words);

    public static Text H3(Node parent, Words words) => Put(parent, TypeStyle.H3, words);

    public static Text Body(Node parent, Words words) => Put(parent, TypeStyle.Body, words);

    public static Text Small(Node parent, Words words) => Put(parent, TypeStyle.Small, words);

    public static Text Caption(Node parent, Words words) => Put(parent, TypeStyle.Caption, words);

    /// <summary>Creates a label with a single line that shrinks if there is not enough room; for numbers, pills and bars.</summary>
    public static Text Line(Node parent, TypeStyle style, Words words)
    {
        var text = Put(parent, style, words);
        (text.Wraps, text.Overflow, text.Align) = (false, TextOverflow.Dots, TextAlign.Centred);
        return text;
    }

    /// <summary>Creates a label for buttons, tabs and rows. If there is not enough room, the text shrinks or wraps, whichever gives larger letters.</summary>
    public static Text Lines(Node parent, TypeStyle style, Words words)
    {
        var text = Put(parent, style, words);
        (text.HasEvenLines, text.Overflow, text.Align) = (true, TextOverflow.Dots, TextAlign.Centred);
        return text;
    }

    public static Text Put(Node parent, TypeStyle style, Words words)
    {
        var node = new Node("Label", parent);
        var text = node.Add(new Text
        {
            FontSize = style.Size,
            MinFontSize = Math.Min(Smallest, style.Size),
            Weight = style.Weight,
            LineHeight = style.Line / style.Size,
        });
        if (style.Color is { } color) text.In(color);
        node.FitContent();
        node.Add(new LocalizedLabel { ProjectFontStyle = style.Font, NeedUpdateFontStyleSettings = !style.HasOwnSize,
            NeedArabicScaleInverse = true }).SetText(words);
        return text;
    }

    /// <summary>Centres the text and makes its lines about equally long, as in popups.</summary>
    public static Text Centred(this Text label)
    {
        (label.Align, label.HasEvenLines) = (new TextAlign(HorizontalAlign.Centre), true);
        return label;
    }

    /// <summary>Changes the text of a label in all languages.</summary>
    public static void SetText(this Text label, Words words)
    {
        if (label.Node.Get<LocalizedLabel>() is { } known) known.SetText(words);
        else throw new InvalidOperationException($"'{label.Node.Path}' is a text without a style; create it with {nameof(Labels)}, so that it can be translated.");
    }
}

/// <summary>Keeps the text and the font of a label up to date when the language changes.</summary>
internal sealed class LocalizedLabel : LocalizedRichComponent
{
    private Words _words;

    public void SetText(Words words)
    {
        _words = words;
        if (words.IsKey) Translate();
        else Write(words.Text);
    }

    protected override void OnLanguageChange()
    {
        Mirror();
        // A text without a key may have been changed by other code, so leave it as it is.
        if (_words.IsKey) Translate();
    }

    private void Translate()
    {
        if (Localization != null) Write(_words.In(Localization));
    }

    private void Write(string text)
    {
        if ((Field ?? Node.Get<Text>()) is not { } field) return;
        field.ReadsFromRight = ArabicText.IsUnshaped(text);
        field.Content = field.ReadsFromRight || _words.IsKey && Localization?.IsArabic() == true
            ? ArabicText.Shape(text, Localization?.UseHindu == true)
            : text;
    }
}
