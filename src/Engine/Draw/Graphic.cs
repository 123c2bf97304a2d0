namespace Twinsight.Engine;

/// <summary>A component that draws something in its node's rectangle; a node has at most one.</summary>
public abstract class Graphic : Component
{
    private SKColor _color = SKColors.White, _shade = SKColors.White;
    private Routine? _fade;

    /// <summary>The colour, or the tint of something that has colours of its own.</summary>
    public SKColor Color
    {
        get => _color;
        set => Set(ref _color, value);
    }

    /// <summary>Multiplied with the colour: what a button or a fade does to it for a while.</summary>
    public SKColor Shade
    {
        get => _shade;
        set => Set(ref _shade, value);
    }

    /// <summary>Another one each time that it looks different.</summary>
    internal int Version { get; private set; }

    /// <summary>Whether pointers hit it instead of what lies behind.</summary>
    public bool CatchesInput { get; set; } = true;

    /// <summary>How far it may draw beyond the node's rectangle. What lies farther outside the view is left out.</summary>
    protected internal virtual float Overhang => float.PositiveInfinity;

    /// <summary>Whether nothing shines through its rectangle. What lies behind one that fills the screen is not drawn.</summary>
    protected internal virtual bool IsOpaque => false;

    /// <summary>Draws into a canvas whose (0, 0) is the node's upper left corner and whose y goes down.</summary>
    /// <param name="alpha">What the groups above leave of this graphic, 0 to 1.</param>
    protected internal abstract void Draw(SKCanvas canvas, Vector2 size, float alpha);

    /// <summary>What takes long in the next <see cref="Draw"/> at this place and can be done on any thread before it; null when all is ready.</summary>
    protected internal virtual Action? Prepare(in SKMatrix place, Vector2 size) => null;

    /// <summary>Whether a point in the node's own coordinates (pivot at (0, 0), y upwards) hits the graphic.</summary>
    public virtual bool Hits(Vector2 point) => Node.Rect.Contains(point);

    /// <summary>Changes the shade step by step; a fade that is still running ends where it is.</summary>
    /// <param name="realTime">Also while the game's time stands still.</param>
    /// <param name="withAlpha">Off: the shade keeps its transparency and only its colour changes.</param>
    public virtual void FadeTo(SKColor shade, float seconds, bool realTime = true, bool withAlpha = true)
    {
        _fade?.Stop();
        if (!withAlpha) shade = shade.WithAlpha(_shade.Alpha);
        if (seconds <= 0 || !IsWorking) Shade = shade;
        else _fade = Run(Fading(_shade, shade, seconds, realTime));
    }

    /// <summary>Sets a field and asks for a new picture if it changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    /// <summary>Called whenever a value that is seen has changed.</summary>
    protected virtual void Changed()
    {
        Version++;
        if (Node != null) App.Current.RedrawChanges();
    }

    /// <summary>Colour and shade in one, faded by what the groups above leave.</summary>
    protected SKColor Shown(float alpha = 1) => Fade(_color.Times(_shade), alpha);

    protected static SKColor Fade(SKColor color, float alpha) => color.WithAlpha((byte)(color.Alpha * alpha + 0.5f));

    private IEnumerator<Wait> Fading(SKColor from, SKColor to, float seconds, bool realTime)
    {
        var clock = App.Current.Clock;
        for (float passed = 0; passed < seconds;)
        {
            yield return Wait.NextFrame;
            passed += realTime ? clock.RealDelta : clock.Delta;
            Shade = from.Towards(to, Math.Min(1, passed / seconds));
        }
    }
}
