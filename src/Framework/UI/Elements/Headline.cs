namespace Twinsight.Framework.UI.Elements;

/// <summary>
/// Displays a label in large decorated letters, for celebrations and chapter titles:
/// <c>Labels.Display(page, "level_won").AsHeadline(ButtonColors.Coral)</c>.
/// </summary>
/// <remarks>Use only one per screen. The label keeps its position, text and localization.</remarks>
public sealed class Headline : ThemePainter
{
    /// <summary>Golden letters, for headlines about cups, chests and stars.</summary>
    public static readonly ButtonColors Gold = new(Tone.AmberLight, Tone.Amber, Tone.AmberLip, Tone.White);

    // The minimum contrast at which large letters are readable on their white outline.
    private const double MinContrast = 3.2;

    private const double Seconds = 0.65;

    /// <summary>The delay in seconds before the letters pop up each time the label appears; null to do this only when <see cref="Pop"/> is called.</summary>
    public double? PopsAfter { get; init; }

    /// <summary>The colours of the letters: gradient and lower edge.</summary>
    public ButtonColors Colors
    {
        get;
        set
        {
            field = value;
            Paint();
        }
    } = ButtonColors.Coral;

    /// <summary>Returns letter colours based on any colour, which is darkened if it isn't readable on white. Coral if it is transparent.</summary>
    public static ButtonColors CreateColors(SKColor color)
    {
        if (color.Alpha == 0) return ButtonColors.Coral;
        color = color.DarkenForWhiteText(MinContrast);
        return new ButtonColors(color.Mix(SKColors.White, 0.14f), color, color.Mix(SKColors.Black, 0.28f), Tone.White);
    }

    /// <summary>Lets the letters pop up one after the other.</summary>
    public void Pop(double after = 0)
    {
        if (Node.Get<Text>() is not { } text) return;
        App.Current.Tweens.Stop(this);
        text.VisiblePart = 0;
        Tween.Value(0, 1, Seconds, written => text.VisiblePart = written, this).Ease(Easing.Linear).After(after).InRealTime();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (PopsAfter is { } after) Pop(after);
    }

    protected override void Paint()
    {
        if (Node?.Get<Text>() is not { } text) return;
        SKColor light = Tones.Of(Colors.Light), face = Tones.Of(Colors.Face), lip = Tones.Of(Colors.Lip);
        text.Lettering = new Lettering(light, face, lip, Tones.Of(Tone.Print), Tones.Lip, Tones.ShadowMiddle);
    }
}

/// <summary>Turns labels into headlines.</summary>
public static class Headlines
{
    /// <summary>Displays a label in the game's large decorated letters. Text that is too long is shrunk or wrapped, whichever gives larger letters.</summary>
    /// <param name="popsAfter">The delay in seconds before the letters pop up each time the label appears; null for no animation.</param>
    public static Text AsHeadline(this Text label, ButtonColors colors, double? popsAfter = null)
    {
        (label.HasEvenLines, label.Align) = (true, TextAlign.Centred);
        // Set the colours now and not at the first frame, because the label may be measured before that.
        label.Node.Add(new Headline { PopsAfter = popsAfter }).Colors = colors;
        return label;
    }
}
