namespace Twinsight.Framework.UI.Elements;

/// <summary>Confetti in the game's colours.</summary>
public static class Confetti
{
    private static readonly SKColor Sky = new(0x5B, 0xBC, 0xF0);

    public static SKColor[] Colors => [Tones.Rose, Tones.Honey, Tones.Teal, Tones.VioletLight, Tones.Coral, Sky];

    /// <summary>Adds falling confetti to a screen, behind everything that is added later.</summary>
    public static Particles Put(Node screen)
    {
        var top = new Node("Confetti", screen) { Anchor = new Vector2(0.5f, 1), Offset = new Vector2(0, 20) };
        return top.Add(new Particles(ParticleEffects.Confetti(screen.Width, Colors)));
    }
}
