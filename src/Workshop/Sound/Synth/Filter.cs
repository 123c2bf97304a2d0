/*
 * Filters one channel sample by sample. A factory method turns a frequency and quality into five
 * coefficients already divided by a0, and Next applies them while carrying two values from each
 * sample to the following one.
 */
namespace Twinsight.Workshop.Sound.Synth;

/// <summary>A second-order filter for one channel.</summary>
public struct Filter(double b0, double b1, double b2, double a1, double a2)
{
    private double _z1, _z2;

    public double Next(double input)
    {
        double output = b0 * input + _z1;
        // This still needs the _z2 of the previous sample, so it must run before _z2 is replaced.
        _z1 = b1 * input - a1 * output + _z2;
        _z2 = b2 * input - a2 * output;
        return output;
    }

    public static Filter HighPass(double frequency, double quality, int rate)
    {
        double turn = 2 * Math.PI * frequency / rate, cos = Math.Cos(turn), alpha = Math.Sin(turn) / (2 * quality);
        double a0 = 1 + alpha, edge = (1 + cos) / 2;
        return new Filter(edge / a0, -2 * edge / a0, edge / a0, -2 * cos / a0, (1 - alpha) / a0);
    }

    /// <summary>Creates a filter that amplifies everything above a frequency by some decibels.</summary>
    public static Filter HighShelf(double frequency, double quality, double decibels, int rate)
    {
        // At 0 Hz the gain works out as 4k² / 4k² = 1, and at half the sample rate as top, about 2
        // for 6 decibels.
        double k = Math.Tan(Math.PI * frequency / rate), top = Math.Pow(10, decibels / 20), middle = Math.Sqrt(top);
        double a0 = 1 + k / quality + k * k;
        return new Filter(
            (top + middle * k / quality + k * k) / a0, 2 * (k * k - top) / a0, (top - middle * k / quality + k * k) / a0,
            2 * (k * k - 1) / a0, (1 - k / quality + k * k) / a0);
    }
}
