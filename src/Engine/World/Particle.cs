namespace Twinsight.Engine;

/// <summary>One small thing of an effect.</summary>
internal struct Particle
{
    public Vector2 Place, Speed;
    public float Age, Life, Size, Angle, Spin, Turn, Tumble, Sway;
    public byte Color;
    public ParticleShape Shape;
}
