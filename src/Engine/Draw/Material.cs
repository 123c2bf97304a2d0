namespace Twinsight.Engine;

/// <summary>Effects that change how pictures are painted. All graphics and sprites that share a material change together.</summary>
public sealed class Material : IDisposable
{
    // Dark parts of the picture appear first and light parts last, like ink on paper.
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

    /// <summary>How much of the picture has appeared, from 0 to 1.</summary>
    public float Reveal
    {
        get => _reveal;
        set => Set(ref _reveal, value);
    }

    /// <summary>The light added to the picture, from 0 to 1 (all white).</summary>
    public float Glow
    {
        get => _glow;
        set => Set(ref _glow, value);
    }

    /// <summary>The contrast added to the picture; 1 adds a quarter.</summary>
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

    /// <summary>How much colour is removed from the picture, from 0 to 1 (black and white).</summary>
    public float Grey
    {
        get => _grey;
        set => Set(ref _grey, value);
    }

    /// <summary>The length of a vertical motion blur, as a part of the picture's height.</summary>
    public float MotionBlur
    {
        get => _motionBlur;
        set => Set(ref _motionBlur, value);
    }

    /// <summary>A counter that increases with every change, so that users of the material know when to update.</summary>
    internal int Version { get; private set; }

    /// <summary>The colour filter for all effects except the motion blur; null for none.</summary>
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
        // Grey is applied first, then the contrast around medium grey, then the glow.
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
