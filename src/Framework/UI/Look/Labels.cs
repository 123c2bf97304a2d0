using System.Globalization;

namespace Twinsight.Framework.UI.Look;

/// <summary>Puts texts on a screen, each in one of the game's styles: <c>Labels.H2(card, "settings_title")</c>.</summary>
/// <remarks>A text is as large as its words unless it is given a width; in one, it breaks into lines.</remarks>
public static class Labels
{
    public static Text Display(Node parent, Words words) => Put(parent, Measures.Of(TypeStyle.Display, phone: TypeStyle.Display.At(34)), words);

    public static Text H1(Node parent, Words words) => Put(parent, TypeStyle.H1, words);

    public static Text H2(Node parent, Words words) => Put(parent, TypeStyle.H2, words);

    public static Text H3(Node parent, Words words) => Put(parent, TypeStyle.H3, words);

    public static Text Body(Node parent, Words words) => Put(parent, TypeStyle.Body, words);

    public static Text Small(Node parent, Words words) => Put(parent, TypeStyle.Small, words);

    public static Text Caption(Node parent, Words words) => Put(parent, TypeStyle.Caption, words);

    /// <summary>One line with its capital letters in the middle, which shrinks where it has too little room: for buttons, pills and bars.</summary>
    public static Text Line(Node parent, TypeStyle style, Words words)
    {
        var text = Put(parent, style, words);
        (text.Wraps, text.MinFontSize, text.Align) = (false, Math.Min(11, style.Size), TextAlign.Centred);
        return text;
    }

    public static Text Put(Node parent, TypeStyle style, Words words)
    {
        var node = new Node("Label", parent);
        var text = node.Add(new Text { FontSize = style.Size, Weight = style.Weight, LineHeight = style.Line / style.Size });
        if (style.Tone is { } tone) text.In(tone);
        node.FitContent();
        node.Add(new LabelWords { ProjectFontStyle = style.Font, NeedUpdateFontStyleSettings = !style.HasOwnSize, NeedArabicScaleInverse = true }).Say(words);
        return text;
    }

    /// <summary>Gives a label other words, in all languages.</summary>
    public static void Say(this Text label, Words words)
    {
        if (label.Node.Get<LabelWords>() is { } known) known.Say(words);
        else throw new InvalidOperationException($"'{label.Node.Path}' is a text without a style; make it with Labels, so that it can speak every language.");
    }
}

/// <summary>Keeps what a label says in the current language and its font.</summary>
internal sealed class LabelWords : LocalizedRichComponent
{
    private Words _words;
    private bool _hasLinesToOrder;

    public void Say(Words words)
    {
        _words = words;
        if (!words.IsKey && Node.Get<Text>() is { } text) text.Content = words.Text;
        else Translate();
    }

    protected override void OnLanguageChange()
    {
        Mirror();
        Translate();
    }

    protected override void OnEnable()
    {
        if (_hasLinesToOrder) Run(OrderLines());
    }

    protected override void OnResize()
    {
        // The lines break elsewhere now.
        if (Localization?.IsArabic() == true) Translate();
    }

    // What is no key may have been changed by other code since, and stays.
    private void Translate()
    {
        if (!_words.IsKey || Field == null || Localization == null) return;
        var text = Localization.GetValueByKey(_words.Text);
        if (_words.Values != null) text = string.Format(CultureInfo.InvariantCulture, text, _words.Values);
        bool isArabic = Localization.IsArabic();
        Field.Content = isArabic ? ArabicText.Shape(text, Localization.UseHindu) : text;
        _hasLinesToOrder = isArabic && Field.Wraps;
        if (_hasLinesToOrder && IsWorking) Run(OrderLines());
    }

    /// <summary>Waits until the label has its width for these words, and then lets them be read from the first line down.</summary>
    private IEnumerator<Wait> OrderLines()
    {
        yield return Wait.EndOfFrame;
        if (_hasLinesToOrder) Field?.FixArabicLines(true);
        _hasLinesToOrder = false;
    }
}
