/*
 * Plays confetti and two poppers over the page, and four cards that each hold one smaller effect.
 * Each card is a plate with a name, and its effect sits on a node placed relative to the card's
 * middle. Most effects are started again and again by PlayEvery, while the flares and the trail
 * are only added, the trail hanging on a star that moves in a loop.
 */
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>Confetti over the whole page, and cards with smaller particle effects.</summary>
internal static class ParticlesPage
{
    /// <summary>
    /// Makes a new array on each read, so Rose is looked up again each time, whereas Gold is made
    /// once.
    /// </summary>
    private static SKColor[] Party =>
        [Rose, new(0xFFFFC043), new(0xFF18A898), new(0xFF8F72EE), new(0xFFEE4C2E), new(0xFF5BBCF0)];
    private static readonly SKColor[] Gold = [new(0xFFFFC043), new(0xFFFFD36B), new(0xFFFFE9B0)];

    [GalleryPage("particles", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        Confetti(page);
        var body = Body(page);
        string[] names = ["Flares", "Trail", "Burst", "Glitter from a shape"];
        var cards = new Node[4];
        for (int i = 0; i < 4; i++)
        {
            // Cards are 228 wide and start 244 apart, at 32, 276, 520 and 764, which leaves gaps
            // of 16.
            cards[i] = Put(body, new Plate { Radius = 24, Color = Surface, Shadows = Low }, 32 + i * 244, 480, 228, 228);
            Note(cards[i], names[i], 0, 200, 228);
        }
        var middle = new Vector2(0, 14);
        At(cards[0], middle).Add(new Particles(ParticleEffects.Flares(new(150, 110), Gold)));
        Put(cards[0], new Image(Icons.Get("chest-open-color")), 74, 60, 80, 80);

        var star = At(cards[1], middle);
        star.Add(new Particles(ParticleEffects.Trail(Gold)));
        Put(star, new Image(Icons.Get("star-on")), -17, -17, 34, 34);
        // Moves the star in a lying figure of eight, 78 units to each side and 39 up and down. At
        // a quarter of the round it is at (78, 0) from the middle, and at half it crosses the
        // middle. The path ends where it began and the speed of the value is even, so the loop
        // shows no jump or pause.
        Tween.Value(0, MathF.Tau, 2.4, v => star.Offset = middle + new Vector2(MathF.Sin(v), MathF.Sin(2 * v) / 2) * 78, star)
            .Ease(Easing.Linear).Loop();

        var burst = At(cards[2], middle).Add(new Particles(ParticleEffects.Burst([.. Gold, new(0xFFEE4C2E)])));
        PlayEvery(burst, 0.8);

        // The glitter takes its shape from the trophy, so without that icon the last card shows
        // only its name. This has to stay the last card, because the return skips whatever
        // follows.
        if (Icons.Get("trophy") is not { } trophy) return;
        Put(cards[3], new Image(trophy) { Color = new SKColor(0xFFFFC043) }, 59, 45, 110, 110);
        PlayEvery(At(cards[3], middle).Add(new Particles(ParticleEffects.Glitter(trophy, new(110), [SKColors.White, .. Gold]))), 1.8);
    }

    private static void Confetti(Node page)
    {
        var top = new Node("Confetti", page) { Anchor = new(0.5f, 1), Offset = new(0, 20) };
        PlayEvery(top.Add(new Particles(ParticleEffects.Confetti(page.Width, Party))), 6);
        foreach (int side in new[] { -1, 1 })
        {
            // Side -1 gives an anchor of 0 and a turn of -24 degrees, side 1 an anchor of 1 and 24
            // degrees, so the poppers mirror each other in the bottom corners.
            var popper = new Node("Popper", page) { Anchor = new(0.5f + side * 0.5f, 0), Rotation = side * 24 };
            PlayEvery(popper.Add(new Particles(ParticleEffects.Popper(Party))), 6);
        }
        Put(page, new Text("Well done!", 48, 800, Ink) { Align = TextAlign.Centred }, 0, 200, page.Width, 60);
    }

    private static Node At(Node card, Vector2 place) => new("Effect", card) { Offset = place };

    /// <summary>
    /// The interval comes before the call, so the first Play from here happens after that many
    /// seconds, not at once. The sequence is tied to the effect.
    /// </summary>
    private static void PlayEvery(Particles effect, double seconds) =>
        new Sequence(effect).Interval(seconds).Call(effect.Play).Loop();
}
