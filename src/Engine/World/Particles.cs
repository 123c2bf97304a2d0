namespace Twinsight.Engine;

/// <summary>Shows a particle effect, in the world or in the interface. It starts when its node becomes active.</summary>
public sealed class Particles : Graphic
{
    // Half the diagonal of the largest shape with a length of 1.
    private const float Reach = 0.85f;

    private readonly ParticleEffect _effect;
    private readonly Particle[] _all;
    private readonly Random _random = new(App.Current.Random.Next());
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly Vector2[] _outline;
    private readonly SKImage? _stamp;
    private SKRect[] _avoidedAreas = [];
    private SKRectI[] _spots = [];
    private int _located;
    private Matrix3x2 _from;
    private Tween? _fading;
    private float _time, _due, _left = 1;
    private bool _fresh;

    public Particles(ParticleEffect effect)
    {
        _effect = effect;
        Area = effect.Area;
        _all = new Particle[effect.MaxCount];
        _outline = effect.Outline == null ? [] : FindOutline(effect.Outline);
        _stamp = effect.Picture == null ? null : ParticleBrush.MakeStamp(effect.Picture);
        CatchesInput = false;
    }

    /// <summary>Whether the effect starts when the node becomes active; otherwise only with <see cref="Play"/>.</summary>
    public bool StartsByItself { get; init; } = true;

    /// <summary>The size of the rectangle in which particles start; by default that of the effect.</summary>
    public Vector2 Area { get; set; }

    /// <summary>Nodes, such as texts, that particles must not cover. Particles fade out near them.</summary>
    public Node[] AvoidedNodes
    {
        get;
        set => (field, _avoidedAreas) = (value, new SKRect[value.Length]);
    } = [];

    /// <summary>Whether new particles are still created.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>The current number of particles.</summary>
    public int Count { get; private set; }

    /// <summary>Starts the effect again. Existing particles stay.</summary>
    public void Play()
    {
        _fading?.Stop();
        (IsPlaying, _fresh, _time, _due, _left) = (true, true, 0, _effect.Burst, 1);
    }

    /// <summary>Stops creating particles. Existing ones stay until the end of their life.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Removes all particles at once.</summary>
    public void Clear()
    {
        IsPlaying = false;
        Count = 0;
        Changed();
    }

    /// <summary>Fades all particles out together, then removes them.</summary>
    public Tween FadeOut(double seconds)
    {
        _fading?.Stop();
        return _fading = Tween.Value(_left, 0, seconds, Leave, this).Ease(Easing.Linear).OnEnd(Clear);

        void Leave(float left)
        {
            _left = left;
            Changed();
        }
    }

    /// <summary>The distance of the farthest particle from the node's rectangle.</summary>
    protected internal override float Overhang
    {
        get
        {
            var place = Matrix3x2.Identity;
            if (_effect.StaysBehind && !Matrix3x2.Invert(Node.ToWorld, out place)) return 0;
            float scale = Math.Max(1, _effect.ScaleAtEnd) * Reach * ScaleOf(place), farthest = 0;
            var rect = Node.Rect;
            foreach (ref readonly var one in _all.AsSpan(0, Count))
            {
                var at = Vector2.Transform(one.Place, place);
                float beside = Math.Max(rect.Left - at.X, at.X - rect.Right), over = Math.Max(rect.Bottom - at.Y, at.Y - rect.Top);
                farthest = Math.Max(farthest, Math.Max(beside, over) + one.Size * scale);
            }
            return farthest;
        }
    }

    /// <summary>The area in pixels of each particle at the last call of <see cref="Locate"/>.</summary>
    internal ReadOnlySpan<SKRectI> Spots => _spots.AsSpan(0, _located);

    /// <summary>Finds the area of each particle on the screen, because a trail may be long but covers few pixels.</summary>
    /// <param name="place">The matrix from the node's upper left corner, with y down, to pixels.</param>
    internal void Locate(in SKMatrix place)
    {
        if (_spots.Length == 0) _spots = new SKRectI[_all.Length];
        _located = Count;
        var toPixels = ToPixels(place);
        float scale = ScaleOf(toPixels);
        for (int i = 0; i < Count; i++) _spots[i] = SKRectI.Ceiling(AreaOf(_all[i], toPixels, scale), outwards: true);
    }

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        var pixels = canvas.TotalMatrix;
        var place = ToPixels(pixels);
        var tint = GetShownColor(alpha * _left);
        FindAvoidedAreas();
        SKRect window = canvas.DeviceClipBounds;
        float scale = ScaleOf(place);
        foreach (ref readonly var one in _all.AsSpan(0, Count))
        {
            // Skip particles outside the painted area, which is often only a small part of the screen.
            if (!AreaOf(one, place, scale).IntersectsWith(window)) continue;
            float shown = GetVisibilityAt(one.Place);
            if (shown > 0) Draw(canvas, one, place, Fade(tint, shown));
        }
        canvas.SetMatrix(pixels);
    }

    /// <summary>Returns the pixels that a particle may touch.</summary>
    private SKRect AreaOf(in Particle one, in Matrix3x2 toPixels, float scale)
    {
        var at = Vector2.Transform(one.Place, toPixels);
        float reach = one.Size * Math.Max(1, _effect.ScaleAtEnd) * Reach * scale + 1;
        return new SKRect(at.X - reach, at.Y - reach, at.X + reach, at.Y + reach);
    }

    /// <summary>Returns the matrix from the node's own coordinates to pixels; for effects that stay behind, from the world's.</summary>
    private Matrix3x2 ToPixels(in SKMatrix place)
    {
        var toPixels = new Matrix3x2(1, 0, 0, -1, Node.Pivot.X * Node.Width, (1 - Node.Pivot.Y) * Node.Height)
            * new Matrix3x2(place.ScaleX, place.SkewY, place.SkewX, place.ScaleY, place.TransX, place.TransY);
        // A node that is scaled to zero shows nothing.
        return !_effect.StaysBehind ? toPixels : Matrix3x2.Invert(Node.ToWorld, out var back) ? back * toPixels : default;
    }

    protected override void OnEnable()
    {
        if (StartsByItself) Play();
    }

    protected override void OnUpdate()
    {
        float passed = App.Current.Clock.Delta;
        if (Count > 0)
        {
            Move(passed);
            Changed();
        }
        if (IsPlaying) AddParticles(passed);
    }

    protected override void OnDisable() => Clear();

    protected override void OnDestroy()
    {
        _paint.Dispose();
        _stamp?.Dispose();
    }

    private void Draw(SKCanvas canvas, in Particle one, in Matrix3x2 place, SKColor tint)
    {
        float part = one.Age / one.Life;
        var (appear, vanish) = _effect.Fade;
        float alpha = Math.Min(appear > 0 ? part / appear : 1, vanish > 0 ? (1 - part) / vanish : 1);
        if (alpha <= 0) return;
        float size = one.Size * (1 + (_effect.ScaleAtEnd - 1) * part), front = MathF.Cos(one.Turn);
        var (sin, cos) = MathF.SinCos(one.Angle);
        var m = new Matrix3x2(cos * size, sin * size, -sin * size * front, cos * size * front, one.Place.X, one.Place.Y) * place;
        canvas.SetMatrix(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
        // Paper is darker at the back and reflects light when it turns.
        float light = one.Tumble == 0 ? 1 : 0.97f + 0.08f * front;
        var color = _effect.Colors[one.Color].Multiply(tint).ScaleBrightness(light);
        _paint.Color = Fade(color, Math.Min(1, alpha));
        if (_stamp == null)
        {
            ParticleBrush.Draw(canvas, one.Shape, _paint);
            return;
        }
        canvas.Scale(1, -1);
        ParticleBrush.Draw(canvas, _stamp, _paint);
    }

    /// <summary>Finds the areas of the spared nodes in the coordinates of the particles.</summary>
    private void FindAvoidedAreas()
    {
        if (_avoidedAreas.Length == 0) return;
        var back = Matrix3x2.Identity;
        if (!_effect.StaysBehind && !Matrix3x2.Invert(Node.ToWorld, out back)) return;
        for (int i = 0; i < _avoidedAreas.Length; i++)
        {
            var node = AvoidedNodes[i];
            var toHere = node.ToWorld * back;
            Vector2 one = Vector2.Transform(new(node.Rect.Left, node.Rect.Top), toHere),
                other = Vector2.Transform(new(node.Rect.Right, node.Rect.Bottom), toHere);
            _avoidedAreas[i] = !node.ActiveInTree ? SKRect.Empty
                : new SKRect(Math.Min(one.X, other.X), Math.Min(one.Y, other.Y), Math.Max(one.X, other.X), Math.Max(one.Y, other.Y));
        }
    }

    private float GetVisibilityAt(Vector2 place)
    {
        const float edge = 24;
        float shown = 1;
        foreach (ref readonly var area in _avoidedAreas.AsSpan())
        {
            if (area.IsEmpty) continue;
            var away = new Vector2(Math.Max(area.Left - place.X, place.X - area.Right), Math.Max(area.Top - place.Y, place.Y - area.Bottom));
            shown = Math.Min(shown, Math.Max(away.X, away.Y) / edge);
        }
        return shown;
    }

    /// <summary>Moves all particles and removes those at the end of their life, keeping the order of the others.</summary>
    private void Move(float passed)
    {
        float slowing = MathF.Exp(-_effect.Drag * passed);
        var pull = _effect.Acceleration * passed * (_effect.StaysBehind ? ScaleOf(Node.ToWorld) : 1);
        int kept = 0;
        for (int i = 0; i < Count; i++)
        {
            ref var one = ref _all[i];
            one.Age += passed;
            if (one.Age >= one.Life) continue;
            one.Speed = (one.Speed + pull) * slowing;
            one.Place += one.Speed * passed;
            one.Place.X += MathF.Cos(one.Sway + one.Age * 3) * _effect.Sway * 3 * passed;
            one.Angle += one.Spin * passed;
            one.Turn += one.Tumble * passed;
            _all[kept++] = one;
        }
        Count = kept;
    }

    private void AddParticles(float passed)
    {
        var here = Node.ToWorld;
        if (_fresh) (_from, passed) = (here, 0);
        _due += _effect.Rate * Math.Min(passed, _effect.Seconds - _time);
        _fresh = false;
        // The tolerance prevents rounding errors from losing the last particle.
        int count = (int)(_due + 0.001f);
        for (int i = 0; i < count && Count < _all.Length; i++)
        {
            // Distribute the particles along the node's movement since the last frame, so that a fast trail has no gaps.
            float part = (i + 1f) / count;
            _all[Count++] = CreateParticle(Matrix3x2.Lerp(_from, here, part), passed * (1 - part));
        }
        if (count > 0) Changed();
        _due -= count;
        _from = here;
        _time += passed;
        if (_time >= _effect.Seconds) IsPlaying = false;
    }

    private Particle CreateParticle(in Matrix3x2 toWorld, float age)
    {
        var (sin, cos) = MathF.SinCos(_effect.Direction.Pick(_random) * (MathF.PI / 180));
        var place = _outline.Length > 0
            ? _outline[_random.Next(_outline.Length)]
            : new Vector2(_random.NextSingle(), _random.NextSingle()) - new Vector2(0.5f);
        var (shape, length) = _effect.Shapes[_random.Next(_effect.Shapes.Count)];
        var one = new Particle
        {
            Place = place * Area,
            Speed = new Vector2(cos, sin) * _effect.Speed.Pick(_random),
            Age = age,
            Life = _effect.Life.Pick(_random),
            Size = length * _effect.Scale.Pick(_random),
            Angle = _effect.Spin == 0 ? 0 : _random.NextSingle() * MathF.Tau,
            Spin = _effect.Spin.Pick(_random) * (MathF.PI / 180),
            Turn = _effect.Tumble == 0 ? 0 : _random.NextSingle() * MathF.Tau,
            Tumble = _effect.Tumble.Pick(_random) * MathF.PI,
            Sway = _random.NextSingle() * MathF.Tau,
            Color = (byte)_random.Next(_effect.Colors.Count),
            Shape = shape,
        };
        if (!_effect.StaysBehind) return one;
        one.Place = Vector2.Transform(one.Place, toWorld);
        one.Speed = Vector2.TransformNormal(one.Speed, toWorld);
        one.Size *= ScaleOf(toWorld);
        return one;
    }

    private static float ScaleOf(in Matrix3x2 m) => MathF.Sqrt(MathF.Abs(m.GetDeterminant()));

    /// <summary>Returns the points where a picture isn't transparent, from -0.5 to 0.5 with y upwards.</summary>
    private static Vector2[] FindOutline(Picture picture)
    {
        const int pixels = 48;
        using var small = new SKBitmap(new SKImageInfo(pixels, pixels, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(small);
        using var paint = new SKPaint();
        canvas.Clear(SKColors.Transparent);
        picture.Draw(canvas, new SKRect(0, 0, picture.Size.X, picture.Size.Y), new SKRect(0, 0, pixels, pixels), paint);
        var places = new List<Vector2>();
        for (int i = 0; i < pixels * pixels; i++)
            if (small.GetPixel(i % pixels, i / pixels).Alpha > 127)
                places.Add(new Vector2((i % pixels + 0.5f) / pixels - 0.5f, 0.5f - (i / pixels + 0.5f) / pixels));
        return [.. places];
    }
}
