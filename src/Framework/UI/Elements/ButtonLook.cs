namespace Twinsight.Framework.UI.Look;

/// <summary>What a button is made of: its gradient, the lip on which it stands, and the colour of its words.</summary>
public sealed record ButtonColors(ThemeColor Light, ThemeColor Face, ThemeColor Lip, ThemeColor Ink)
{
    public static readonly ButtonColors Coral = new(Tone.CoralLight, Tone.Coral, Tone.CoralLip, Tone.White);
    /// <summary>For small words.</summary>
    public static readonly ButtonColors DeepCoral = new(Tone.DeepCoralLight, Tone.DeepCoral, Tone.DeepCoralLip, Tone.White);

    public static readonly ButtonColors Teal = new(Tone.TealLight, Tone.Teal, Tone.TealLip, Tone.White);
    public static readonly ButtonColors Honey = new(Tone.HoneyLight, Tone.Honey, Tone.HoneyLip, Tone.HoneyInk);
    public static readonly ButtonColors Violet = new(Tone.VioletLight, Tone.Violet, Tone.VioletLip, Tone.White);

    /// <summary>White with a line around.</summary>
    public static readonly ButtonColors Surface = new(Tone.Surface, Tone.Surface, Tone.Lip, Tone.Ink) { Edge = Tone.Outline };

    /// <summary>White and as light as a card, for round buttons.</summary>
    public static readonly ButtonColors Card = new(Tone.Surface, Tone.Surface, Tone.Lip, Tone.Ink) { Hover = Tone.Inset };

    /// <summary>White in both themes, for coloured banners.</summary>
    public static readonly ButtonColors White = new(Tone.White, Tone.White, Tone.Shade, Tone.DarkInk) { Hover = Tone.Print, HasShadow = false };

    /// <summary>The frame of what is to be played next.</summary>
    public static readonly ButtonColors CoralFrame = new(Tone.Coral, Tone.Coral, Tone.CoralLip, Tone.White);

    /// <summary>The frame of what is to be earned next.</summary>
    public static readonly ButtonColors HoneyFrame = new(Tone.Honey, Tone.Honey, Tone.HoneyLip, Tone.Ink) { Hover = Tone.HoneyLight };

    /// <summary>A line inside the edge.</summary>
    public ThemeColor? Edge { get; init; }

    /// <summary>The face under the mouse, where white can't get any brighter.</summary>
    public ThemeColor? Hover { get; init; }

    /// <summary>The face and the words of a button that can't be pressed.</summary>
    public (ThemeColor Face, ThemeColor Ink) Disabled { get; init; } = (Tone.Well, Tone.Ink3);

    /// <summary>Whether it throws one on what it lies on.</summary>
    public bool HasShadow { get; init; } = true;

    public bool IsFlat => Light == Face;

    /// <summary>The same with a feature's own colours. What isn't given is as much lighter or darker than the face as it was.</summary>
    public ButtonColors In(ThemeColor face, ThemeColor? lip = null, ThemeColor? ink = null) =>
        this with { Light = face.Beside(Face, Light), Face = face, Lip = lip ?? face.Beside(Face, Lip), Ink = ink ?? Ink };
}

/// <summary>How large a button is, its words and the space beside them.</summary>
public sealed record ButtonSize(float Height, float Text, float Padding)
{
    public float Icon { get; init; } = MathF.Round(Text * 1.3f);

    /// <summary>Between the icon and the words.</summary>
    public float Gap { get; init; } = 10;

    /// <summary>The least room above and below the words: they stand in two lines only where one would be much smaller.</summary>
    public float Above => MathF.Round(Height * 0.16f);

    public static readonly ButtonSize Small = new(42, 16, 20);
    public static readonly ButtonSize Normal = new(56, 20, 28);
    public static readonly ButtonSize Large = new(68, 24, 36);

    /// <summary>The one button that starts a level.</summary>
    public static ButtonSize Play => Measures.Of(new ButtonSize(84, 32, 44) { Icon = 36, Gap = 14 }, phone: new ButtonSize(64, 25, 36));
}
