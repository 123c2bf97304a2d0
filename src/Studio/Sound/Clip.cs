namespace Twinsight.Studio.Sound;

/// <summary>Stereo samples from -1 to 1 at a sample rate.</summary>
public sealed record Clip(int Rate, float[] Left, float[] Right)
{
    public double Seconds => Left.Length / (double)Rate;
}
