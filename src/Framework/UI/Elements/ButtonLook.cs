namespace Twinsight.Framework.UI.Look;

/// <summary>The colours of a button: gradient, lower edge and text.</summary>
public sealed record ButtonColors(ThemeColor Light, ThemeColor Face, ThemeColor Lip, ThemeColor Ink)
{
    public static readonly ButtonColors Coral = new(Tone.CoralLight, Tone.Coral, Tone.CoralLip, Tone.White);
    /// <summary>Darker, for small text.</summary>
    public static readonly ButtonColors DeepCoral = new(Tone.DeepCoralLight, Tone.DeepCoral, Tone.DeepCoralLip, Tone.White);

    public static readonly ButtonColors Teal = new(Tone.TealLight, Tone.Teal, Tone.TealLip, Tone.White);
    public static readonly ButtonColors Honey = new(Tone.HoneyLight, Tone.Honey, Tone.HoneyLip, Tone.HoneyInk);
    public static readonly ButtonColors Violet = new(Tone.VioletLight, Tone.Violet, Tone.VioletLip, Tone.White);

    /// <summary>White with an outline.</summary>
    public static readonly ButtonColors Surface = new(Tone.Surface, Tone.Surface, Tone.Lip, Tone.Ink) { Edge = Tone.Outline };

    /// <summary>White without an outline, for round buttons.</summary>
    public static readonly ButtonColors Card = new(Tone.Surface, Tone.Surface, Tone.Lip, Tone.Ink) { Hover = Tone.Inset };

    /// <summary>White in both themes, for buttons on coloured banners.</summary>
    public static readonly ButtonColors White = new(Tone.White, Tone.White, Tone.Shade, Tone.DarkInk) { Hover = Tone.Print, HasShadow = false };

    /// <summary>The frame of the next level to play.</summary>
    public static readonly ButtonColors CoralFrame = new(Tone.Coral, Tone.Coral, Tone.CoralLip, Tone.White);

    /// <summary>The frame of the next reward.</summary>
    public static readonly ButtonColors HoneyFrame = new(Tone.Honey, Tone.Honey, Tone.HoneyLip, Tone.Ink) { Hover = Tone.HoneyLight };

    /// <summary>The colour of the outline; null for none.</summary>
    public ThemeColor? Edge { get; init; }

    /// <summary>The colour under the mouse, for white buttons that can't get brighter; null to brighten the button.</summary>
    public ThemeColor? Hover { get; init; }

    /// <summary>The colours of the background and text while the button is disabled.</summary>
    public (ThemeColor Face, ThemeColor Ink) Disabled { get; init; } = (Tone.Well, Tone.Ink3);

    /// <summary>Whether the button has a shadow.</summary>
    public bool HasShadow { get; init; } = true;

    public bool IsFlat => Light == Face;

    /// <summary>Returns a copy with another main colour. If not given, the lower edge is adapted to it, and the text keeps its colour.</summary>
    public ButtonColors In(ThemeColor face, ThemeColor? lip = null, ThemeColor? ink = null) =>
        this with { Light = face.ShiftBy(Face, Light), Face = face, Lip = lip ?? face.ShiftBy(Face, Lip), Ink = ink ?? Ink };
}

/// <summary>The height of a button, its font size, and the padding at its sides.</summary>
public sealed record ButtonSize(float Height, float Text, float Padding)
{
    public float Icon { get; init; } = MathF.Round(Text * 1.3f);

    /// <summary>The space between icon and text.</summary>
    public float Gap { get; init; } = 10;

    /// <summary>The minimum space above and below the text. It is large enough that the text only wraps if a single line would be much smaller.</summary>
    public float Above => MathF.Round(Height * 0.16f);

    public static readonly ButtonSize Small = new(42, 16, 20);
    public static readonly ButtonSize Normal = new(56, 20, 28);
    public static readonly ButtonSize Large = new(68, 24, 36);

    /// <summary>The size of the main button that starts a level.</summary>
    public static ButtonSize Play => Measures.Of(new ButtonSize(84, 32, 44) { Icon = 36, Gap = 14 }, phone: new ButtonSize(64, 25, 36));
}
