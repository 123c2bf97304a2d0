namespace Twinsight.Framework.UI.Kit;

/// <summary>Lets the area from which its node's particles come grow and shrink, again and again.</summary>
/// <param name="radius">How far it reaches from its middle, by how much of the time has passed, from 0 to 1.</param>
/// <param name="seconds">For one time through.</param>
public sealed class ParticleAnimationExtension(Func<float, float> radius, float seconds) : Component
{
    private Particles? _particles;
    private float _time;

    protected override void OnCreate() => _particles = Node.Get<Particles>();

    protected override void OnUpdate()
    {
        _time = (_time + App.Current.Clock.Delta) % seconds;
        _particles?.Area = new Vector2(2 * radius(_time / seconds));
    }
}
