/*
 * Holds the fixed table of instruments and looks them up by name. The table is built once, when
 * its field is initialised: simple sounds list their partials by hand, while strings, felted
 * hammers and ensembles compute theirs from a formula. Find hands out the shared instances.
 * Mixdown relies on that when it groups equal notes, because record equality compares the Partials
 * arrays by reference, so a rebuilt instrument would count as a different one.
 */
namespace Twinsight.Workshop.Sound.Synth;

/// <summary>All instruments that a score can use.</summary>
public static class Instruments
{
    /// <summary>
    /// Some values here also steer Mixdown. Release sets the step to which note lengths are
    /// rounded, a quarter of it but at least 0.05 seconds: 0.225 for the pad, 0.05 for the bass.
    /// Attack, if longer than 0.012 seconds, is also the time in which a note is damped when its
    /// pitch is played again.
    /// </summary>
    private static readonly Instrument[] All =
    [
        new("marimba", [new(1, 1, 1.1), new(3.98, 0.22, 0.35), new(9.6, 0.09, 0.09), new(0.5, 0.05, 0.2)])
        {
            // With RingsOut, Mixdown ignores the written length, so strokes of equal pitch and
            // touch share one rendered tone.
            RingsOut = true, Attack = 0.002, Width = 0.15, Brightness = 5000, Strum = 0.008,
            Noise = new InstrumentNoise(0.05, 500, 350, 1, 0.001, 0.04),
        },
        new("kalimba", [new(1, 1, 1.6), new(2.0, 0.14, 0.8), new(3.0, 0.07, 0.5), new(5.9, 0.15, 0.18), new(8.1, 0.06, 0.1)])
        {
            RingsOut = true, Attack = 0.002, Width = 0.2, Brightness = 6000, Strum = 0.01,
            Noise = new InstrumentNoise(0.04, 900, 500, 1, 0.001, 0.03),
        },
        new("celesta", [new(1, 1, 1.9), new(1.002, 0.25, 2.4), new(2.0, 0.16, 1.0), new(4.0, 0.18, 0.5), new(6.7, 0.08, 0.15)])
        {
            RingsOut = true, Attack = 0.002, Width = 0.15, Brightness = 8000, Strum = 0.01,
            Noise = new InstrumentNoise(0.02, 1800, 1200, 1.5, 0.001, 0.03),
        },
        new("bell", [new(1, 1, 2.6), new(1.003, 0.3, 2.2), new(2.0, 0.35, 1.5), new(3.01, 0.12, 0.9), new(4.2, 0.10, 0.5), new(5.4, 0.04, 0.3)])
        {
            RingsOut = true, Attack = 0.003, Brightness = 5000,
        },
        new("harp", Plucked(18, 0.36, 0.95, 2.4))
        {
            Release = 0.35,
            Attack = 0.002,
            Width = 0.2,
            Brightness = 6500,
            Strum = 0.028,
            Noise = new InstrumentNoise(0.015, 1400, 700, 1, 0.001, 0.03)
        }, new("guitar", Plucked(20, 0.22, 0.95, 1.7))
        {
            Release = 0.12,
            Attack = 0.002,
            Brightness = 5200,
            Strum = 0.016,
            Noise = new InstrumentNoise(0.03, 1100, 500, 1, 0.001, 0.035)
        }, new("piano", Felt(18))
        {
            Release = 0.22,
            Attack = 0.006,
            Width = 0.2,
            Brightness = 5500,
            FadeByPitch = 0.8,
            Strum = 0.006,
            Noise = new InstrumentNoise(0.03, 260, 180, 1, 0.002, 0.07)
        }, new("bass", [new(1, 1, 1.1), new(2, 0.5, 0.8), new(3, 0.26, 0.55), new(4, 0.12, 0.35), new(5, 0.06, 0.25), new(6, 0.03, 0.2)])
        {
            Attack = 0.007, Release = 0.12, Brightness = 1500, FadeByPitch = 0.5, Noise = new InstrumentNoise(0.03, 300, 160, 1, 0.002, 0.05),
        },
        new("pad", Ensemble(8, 1.4)) { Attack = 0.45, Release = 0.9, Brightness = 2600 },
        new("strings", Ensemble(16, 1.2)) { Attack = 0.22, Release = 0.5, Brightness = 3400 },
        new("flute", [new(1, 1), new(2, 0.3), new(3, 0.18), new(4, 0.07), new(5, 0.04), new(6, 0.02)])
        {
            Attack = 0.055, Release = 0.13, Brightness = 3500, Vibrato = 14, Noise = new InstrumentNoise(0.04, 2200, 1800, 1.4, 0.03, 4),
        },
        new("whistle", [new(1, 1), new(2, 0.10), new(3, 0.05)])
        {
            Attack = 0.045, Release = 0.12, Brightness = 5000, Vibrato = 18, Noise = new InstrumentNoise(0.03, 2600, 2300, 0.8, 0.03, 4),
        },
        new("clarinet", [new(1, 1), new(2, 0.04), new(3, 0.38), new(4, 0.04), new(5, 0.16), new(6, 0.03), new(7, 0.07), new(9, 0.03)])
        {
            Attack = 0.045, Release = 0.1, Brightness = 3200, Vibrato = 7, Noise = new InstrumentNoise(0.008, 1200, 1000, 1, 0.03, 4),
        },
        new("brush", []) { RingsOut = true, Noise = new InstrumentNoise(1, 3200, 2600, 1.2, 0.012, 0.16) },
        new("shaker", []) { RingsOut = true, Noise = new InstrumentNoise(1, 5200, 6200, 1.6, 0.018, 0.08) },
        new("drum", [new(1, 1, 0.45), new(1.59, 0.3, 0.2), new(2.14, 0.12, 0.12)])
        {
            RingsOut = true, Attack = 0.003, Brightness = 900, Noise = new InstrumentNoise(0.10, 400, 220, 1, 0.002, 0.06),
        },
        new("block", [new(1, 1, 0.16), new(2.6, 0.3, 0.07), new(4.1, 0.08, 0.04)])
        {
            RingsOut = true, Attack = 0.001, Brightness = 3000, FadeByPitch = 0.3, Noise = new InstrumentNoise(0.08, 1500, 900, 1, 0.001, 0.02),
        },
        new("air", []) { RingsOut = true, Noise = new InstrumentNoise(0.6, 420, 1500, 0.4, 0.14, 0.5) },
    ];

    /// <summary>
    /// The match is exact, including case. An unknown name gives null, which the caller has to
    /// handle.
    /// </summary>
    public static Instrument? Find(string name) => Array.Find(All, instrument => instrument.Name == name);

    /// <summary>Returns the partials of a string that is plucked at a given point. Partials with a node at that point are silent.</summary>
    private static Partial[] Plucked(int count, double point, double slope, double fade)
    {
        var partials = new Partial[count];
        for (int n = 1; n <= count; n++)
        {
            // Partial n has a node where n * point is a whole number. For the guitar, 9 * 0.22 =
            // 1.98 is nearly whole, so partial 9 gets a level of about 0.008, against 0.64 for
            // partial 1. Abs keeps the level positive where the sine is negative.
            double level = Math.Abs(Math.Sin(Math.PI * n * point)) / Math.Pow(n, slope);
            // The root stretches high partials as a stiff string does: number 18 lies at 18.23
            // instead of 18. Higher partials also fade sooner, for the harp from 2.4 seconds down
            // to 0.37.
            partials[n - 1] = new Partial(n * Math.Sqrt(1 + 0.00008 * n * n), level, fade / (1 + 0.32 * (n - 1)));
        }
        return partials;
    }

    /// <summary>Returns the partials of a felted hammer on two strings with almost the same pitch, which fade quickly at first and then slowly.</summary>
    private static Partial[] Felt(int count)
    {
        var partials = new Partial[count * 2];
        for (int n = 1; n <= count; n++)
        {
            // The stretch is stronger than for plucked strings: partial 18 lies at about 18.85.
            double ratio = n * Math.Sqrt(1 + 0.0003 * n * n), level = 1 / Math.Pow(n, 1.1);
            partials[n * 2 - 2] = new Partial(ratio, level, 1.5 / (1 + 0.25 * (n - 1)));
            // The second string starts at 40% of the level but fades more slowly, 5 seconds
            // against 1.5 for the first partial, so it outlasts the first string and forms the
            // long tail. Its slightly higher pitch makes the two beat slowly, about once in 4.5
            // seconds at 440 Hz.
            partials[n * 2 - 1] = new Partial(ratio * 1.0005, level * 0.4, 5 / (1 + 0.3 * (n - 1)));
        }
        return partials;
    }

    /// <summary>Returns the partials of several players with slightly different pitches, spread over both channels.</summary>
    private static Partial[] Ensemble(int count, double slope)
    {
        (double Detune, int Side)[] players = [(0.9975, -1), (1.0, 0), (1.0028, 1), (1.0012, -1), (0.9986, 1)];
        var partials = new List<Partial>();
        for (int n = 1; n <= count; n++)
        {
            // Detuning multiplies every partial of a player alike, so each player stays in tune
            // with itself; at 440 Hz they range from 438.9 to 441.2. Each channel gets two players
            // of its own plus the central one. A fade of 0 holds the partials for the whole note.
            foreach ((double detune, int side) in players) partials.Add(new Partial(n * detune, 0.4 / Math.Pow(n, slope), 0, side));
        }
        return [.. partials];
    }
}
