namespace Twinsight.Engine;

/// <summary>A damped swing: out to full strength, then back and forth around the start value.</summary>
internal sealed class Punch(double seconds, int vibrations, float elasticity)
{
    private readonly int _swings = Math.Max(1, (int)(vibrations * seconds) - 1);

    /// <summary>Returns the deflection at a part of the time; 1 is full strength.</summary>
    public float At(float part)
    {
        if (part is <= 0 or >= 1) return 0;
        float wave = MathF.Sin(part * _swings * MathF.PI), firstPeak = 0.5f / _swings;
        float left = Math.Min(1, (1 - part) / (1 - firstPeak));
        return wave * left * (wave < 0 ? elasticity : 1);
    }
}
