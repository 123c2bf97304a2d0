using System.Globalization;

namespace Twinsight.Framework.UI.Look;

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
