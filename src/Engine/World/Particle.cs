namespace Twinsight.Engine;

/// <summary>The state of a single particle.</summary>
internal struct Particle
{
    public Vector2 Place, Speed;
    public float Age, Life, Size, Angle, Spin, Turn, Tumble, Sway;
    public byte Color;
    public ParticleShape Shape;
}
