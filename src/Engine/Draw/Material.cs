namespace Twinsight.Engine;

/// <summary>Changes how pictures are painted; every graphic and sprite that holds the same one changes with it.</summary>
public sealed class Material : IDisposable
{
    // Like ink on paper: what is dark comes first, the light parts last.
    private const string Appear = """
        uniform float shown;
        half4 main(half4 color) {
            float light = dot(color.rgb, half3(0.3, 0.59, 0.11)) + 1 - color.a;
            return color * smoothstep(light * 0.5, light * 0.5 + 0.5, shown);
        }
        """;

    private static SKRuntimeEffect? _appear;

    private float _reveal = 1, _glow, _contrast, _alpha = 1, _grey, _motionBlur;
    private SKColorFilter? _filter;
    private bool _stale;

    /// <summary>From 0, nothing is there yet, to 1, all of the picture shows.</summary>
    public float Reveal
    {
        get => _reveal;
        set => Set(ref _reveal, value);
    }

    /// <summary>Light over the picture: at 1 it is white.</summary>
    public float Glow
    {
        get => _glow;
        set => Set(ref _glow, value);
    }

    /// <summary>At 1 a quarter more contrast than the picture has.</summary>
    public float Contrast
    {
        get => _contrast;
        set => Set(ref _contrast, value);
    }

    public float Alpha
    {
        get => _alpha;
        set => Set(ref _alpha, value);
    }

    /// <summary>From 0, all colours, to 1, none.</summary>
    public float Grey
    {
        get => _grey;
        set => Set(ref _grey, value);
    }

    /// <summary>How far the picture is smeared up and down, in parts of its height.</summary>
    public float MotionBlur
    {
        get => _motionBlur;
        set => Set(ref _motionBlur, value);
    }

    /// <summary>Counts the changes, so that whoever paints with it knows when to look again.</summary>
    internal int Version { get; private set; }

    /// <summary>What it does to the colours; null for nothing.</summary>
    internal SKColorFilter? Filter
    {
        get
        {
            if (!_stale) return _filter;
            _stale = false;
            _filter?.Dispose();
            _filter = Build();
            return _filter;
        }
    }

    public void Dispose()
    {
        _filter?.Dispose();
        _filter = null;
        _stale = true;
    }

    private void Set(ref float field, float value)
    {
        if (field == value) return;
        field = value;
        _stale = true;
        Version++;
        App.Current.Redraw();
    }

    private SKColorFilter? Build()
    {
        var colors = _glow == 0 && _contrast == 0 && _alpha == 1 && _grey == 0 ? null : SKColorFilter.CreateColorMatrix(Colors());
        if (_reveal >= 1) return colors;
        _appear ??= SKRuntimeEffect.CreateColorFilter(Appear, out var error)
            ?? throw new InvalidOperationException($"The effect that reveals pictures can't be built: {error}");
        using var values = new SKRuntimeEffectUniforms(_appear) { ["shown"] = _reveal };
        var appear = _appear.ToColorFilter(values);
        if (colors == null) return appear;
        using (colors)
        using (appear) return SKColorFilter.CreateCompose(colors, appear);
    }

    private float[] Colors()
    {
        // Grey first, then contrast around the middle, then the light on top of both.
        float strength = (1 + _contrast / 4) * (1 - _glow), light = -_contrast / 8 * (1 - _glow) + _glow;
        float r = 0.2126f * _grey * strength, g = 0.7152f * _grey * strength, b = 0.0722f * _grey * strength, own = (1 - _grey) * strength;
        return
        [
            r + own, g, b, 0, light,
            r, g + own, b, 0, light,
            r, g, b + own, 0, light,
            0, 0, 0, _alpha, 0,
        ];
    }
}
