namespace Twinsight.Workshop.Sound.Synth;

/// <summary>What a sound is made of, and how it begins, colours and ends.</summary>
public sealed record Instrument(string Name, Partial[] Partials)
{
    public Breath? Breath { get; init; }

    /// <summary>Seconds in which a note swells to its full level.</summary>
    public double Attack { get; init; } = 0.003;

    /// <summary>Seconds in which a note fades after its written end.</summary>
    public double Release { get; init; } = 0.2;

    /// <summary>A bar that was struck rings until it is silent, however short the note is written.</summary>
    public bool RingsOut { get; init; }

    /// <summary>How much faster high notes fade than low ones.</summary>
    public double FadeByPitch { get; init; } = 0.7;

    /// <summary>Above this frequency partials grow weaker; a soft touch lowers it.</summary>
    public double Brightness { get; init; } = 5000;

    /// <summary>Vibrato in cents; it begins gently after the note has spoken.</summary>
    public double Vibrato { get; init; }

    /// <summary>How far each octave lies to the right of the one below: long instruments are heard from left to right.</summary>
    public double Width { get; init; }

    /// <summary>Notes of one chord follow each other by this many seconds, as fingers do.</summary>
    public double Strum { get; init; }
}

/// <summary>
/// One sine wave of an instrument's sound: its frequency as a multiple of the note's, its level, and the seconds
/// in which it fades by 60 dB at A4 (0: it lasts as long as the note). Side -1 or 1 puts it into one ear only.
/// </summary>
public readonly record struct Partial(double Ratio, double Level, double Fade = 0, int Side = 0);

/// <summary>
/// The noise in an instrument's sound: a finger on a string, a brush, moving air. Its band glides from
/// <paramref name="From"/> to <paramref name="To"/> hertz while it fades by 60 dB in <paramref name="Fade"/> seconds.
/// </summary>
public sealed record Breath(double Level, double From, double To, double Width, double Attack, double Fade);
