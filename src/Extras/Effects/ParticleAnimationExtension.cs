namespace Twinsight.Framework.UI.Kit;

/// <summary>Changes the size of the area in which its node's particles appear, in a loop.</summary>
/// <param name="radius">Returns the area's radius for the elapsed share of the loop, from 0 to 1.</param>
/// <param name="seconds">The duration of one loop.</param>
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
