namespace Twinsight.Engine;

/// <summary>Runs all tweens in the order in which they were created.</summary>
public sealed class Tweens
{
    private readonly List<Tween> _running = [];
    private double _game, _real;

    /// <summary>Stops all tweens with this owner or identifier; for a node, also those of its components.</summary>
    public void Stop(object about)
    {
        for (int i = 0; i < _running.Count; i++) _running[i].StopIfMatching(about);
    }

    /// <summary>Advances the tweens of a node and the nodes below it by extra time. Endless tweens keep their speed.</summary>
    public void SkipAhead(Node node, double seconds)
    {
        int count = _running.Count;
        for (int i = 0; i < count; i++)
            if (_running[i] is { IsActive: true, Parent: null } tween && tween.Total < double.PositiveInfinity && tween.IsOwnedBy(node))
                Advance(tween, seconds, seconds);
    }

    internal void Add(Tween tween) => _running.Add(tween);

    internal void Step(Clock clock)
    {
        double game = clock.Now - _game, real = clock.RealNow - _real;
        (_game, _real) = (clock.Now, clock.RealNow);
        // Tweens that are created by callbacks start in the next frame.
        int count = _running.Count;
        for (int i = 0; i < count; i++)
        {
            var tween = _running[i];
            if (!tween.IsActive || tween.Parent != null) continue;
            Advance(tween, game, real);
        }
        _running.RemoveAll(static t => !t.IsActive || t.Parent != null);
    }

    private static void Advance(Tween tween, double game, double real)
    {
        try
        {
            tween.Advance(game, real);
        }
        catch (Exception e)
        {
            Log.Error($"A tween failed and was stopped: {tween}.", e);
            tween.Stop();
        }
    }
}
