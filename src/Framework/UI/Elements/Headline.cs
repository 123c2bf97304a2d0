namespace Twinsight.Framework.UI.Elements;

/// <summary>
/// The game's own lettering, for what is celebrated and where a chapter opens: <c>Labels.Display(page, "level_won").AsHeadline(ButtonColors.Coral)</c>.
/// </summary>
/// <remarks>One on a screen is enough. It stays a label, with its place, its words and their language.</remarks>
public sealed class Headline : ThemePainter
{
    /// <summary>For cups, chests and stars.</summary>
    public static readonly ButtonColors Gold = new(Tone.AmberLight, Tone.Amber, Tone.AmberLip, Tone.White);

    // Large letters need that much to be read on their rim.
    private const double LeastContrast = 3.2;

    private const double Seconds = 0.65;

    /// <summary>When the letters come after whatever they are on; null where somebody else says it.</summary>
    public double? PopsAfter { get; init; }

    /// <summary>The letters have the gradient and the lip of a button in these colours.</summary>
    public ButtonColors Colors
    {
        get;
        set
        {
            field = value;
            Paint();
        }
    } = ButtonColors.Coral;

    /// <summary>For something with a colour of its own, such as an event: as dark as letters on white have to be. Transparent where it is not known.</summary>
    public static ButtonColors Like(SKColor color)
    {
        if (color.Alpha == 0) return ButtonColors.Coral;
        color = color.UnderWhite(LeastContrast);
        return new ButtonColors(color.Towards(SKColors.White, 0.14f), color, color.Towards(SKColors.Black, 0.28f), Tone.White);
    }

    /// <summary>Lets the letters pop up one after another.</summary>
    public void Pop(double after = 0)
    {
        if (Node.Get<Text>() is not { } text) return;
        App.Current.Tweens.Stop(this);
        text.Written = 0;
        Tween.Value(0, 1, Seconds, written => text.Written = written, this).Ease(Easing.Linear).After(after).InRealTime();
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

/// <summary>Makes headlines of labels.</summary>
public static class Headlines
{
    /// <summary>Paints a label in the game's own lettering. What is too long becomes smaller, or has two lines if those are larger.</summary>
    /// <param name="popsAfter">In seconds, when the letters come one after another whenever the label appears; null for all at once.</param>
    public static Text AsHeadline(this Text label, ButtonColors colors, double? popsAfter = null)
    {
        (label.HasEvenLines, label.Align) = (true, TextAlign.Centred);
        // Now, and not when it is seen: somebody may measure it before.
        label.Node.Add(new Headline { PopsAfter = popsAfter }).Colors = colors;
        return label;
    }
}
