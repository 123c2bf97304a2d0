using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Look;

/// <summary>What a button is made of: its gradient, the lip on which it stands, and the colour of its words.</summary>
public sealed record ButtonColors(Tone Light, Tone Face, Tone Lip, Tone Ink)
{
    public static readonly ButtonColors Coral = new(Tone.CoralLight, Tone.Coral, Tone.CoralLip, Tone.White);
    public static readonly ButtonColors Teal = new(Tone.TealLight, Tone.Teal, Tone.TealLip, Tone.White);
    public static readonly ButtonColors Honey = new(Tone.HoneyLight, Tone.Honey, Tone.HoneyLip, Tone.HoneyInk);
    public static readonly ButtonColors Violet = new(Tone.VioletLight, Tone.Violet, Tone.VioletLip, Tone.White);
    public static readonly ButtonColors Surface = new(Tone.Surface, Tone.Surface, Tone.Lip, Tone.Ink);
}
