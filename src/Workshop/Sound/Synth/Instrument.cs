namespace Twinsight.Workshop.Sound.Synth;

/// <summary>The sound of an instrument: its sine waves and its noise, and how its notes begin, vary and end.</summary>
public sealed record Instrument(string Name, Partial[] Partials)
{
    public InstrumentNoise? Noise { get; init; }

    /// <summary>The number of seconds in which a note reaches its full level.</summary>
    public double Attack { get; init; } = 0.003;

    /// <summary>The number of seconds in which a note fades after its written end.</summary>
    public double Release { get; init; } = 0.2;

    /// <summary>Whether a note rings until it is silent, however short it is written, like a bar that was struck.</summary>
    public bool RingsOut { get; init; }

    /// <summary>How much faster high notes fade than low ones.</summary>
    public double FadeByPitch { get; init; } = 0.7;

    /// <summary>The frequency in hertz above which partials get weaker; lower for notes played softly.</summary>
    public double Brightness { get; init; } = 5000;

    /// <summary>The vibrato in cents, which starts gently after the beginning of a note.</summary>
    public double Vibrato { get; init; }

    /// <summary>How far each octave is to the right of the one below, because large instruments are heard from left to right.</summary>
    public double Width { get; init; }

    /// <summary>The delay in seconds between the notes of a chord, as if played by fingers.</summary>
    public double Strum { get; init; }
}

/// <summary>
/// A sine wave in an instrument's sound: its frequency as a multiple of the note's, its level, and the seconds in which it fades by 60 dB at A4 (0 if it lasts
/// as long as the note). With Side -1 or 1 it is only on the left or right channel.
/// </summary>
public readonly record struct Partial(double Ratio, double Level, double Fade = 0, int Side = 0);

/// <summary>
/// The noise in an instrument's sound, such as a finger on a string, a brush or moving air. Its frequency changes from <paramref name="From"/> to
/// <paramref name="To"/> hertz while it fades by 60 dB in <paramref name="Fade"/> seconds.
/// </summary>
public sealed record InstrumentNoise(double Level, double From, double To, double Width, double Attack, double Fade);
