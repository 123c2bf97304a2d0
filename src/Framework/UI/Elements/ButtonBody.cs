namespace Twinsight.Framework.UI.Elements;

/// <summary>The visible part of a button. It moves down when the button is pressed, together with everything on it.</summary>
public sealed class ButtonBody : ThemePainter
{
    private const float Bright = 1.06f, Dark = 0.96f, MinLip = 1;

    private readonly Button _button;
    private readonly Plate _plate;
    private readonly List<ThemeTint> _words = [];
    private readonly List<Image> _pictures = [];
    private readonly List<Plate> _lights = [];
    private readonly bool _ignoresDisabled;
    private float _depth;
    private ButtonColors? _colors;
    private Tween? _move;
    private float _pressDepth, _light = 1;
    private ControlState _state;
    private (ThemeColor Usual, ThemeColor Hovered) _plainInk = (Tone.Ink2, Tone.Ink);

    private ButtonBody(Button button, ButtonColors? colors, float depth, Plate plate, bool isLasting) =>
        (_button, _colors, _depth, _plate, _ignoresDisabled) = (button, colors, depth, plate, isLasting);

    public ButtonColors? Colors
    {
        get => _colors;
        set
        {
            if (_colors == value) return;
            _colors = value;
            Paint();
        }
    }

    /// <summary>The text colour of a button without a background, normally and under the mouse.</summary>
    public (ThemeColor Usual, ThemeColor Hovered) PlainInk
    {
        set
        {
            _plainInk = value;
            Paint();
        }
    }

    /// <summary>How far the button is raised, which is the height of the edge visible below it. With 0, the button is flat and has no shadow.</summary>
    public float Depth
    {
        set
        {
            if (_depth == value) return;
            _depth = value;
            Paint();
        }
    }

    private bool IsDisabled => _state == ControlState.Disabled && !_ignoresDisabled;

    // A button without a background shows only by its text colour that the mouse is over it.
    private ThemeColor Ink => IsDisabled ? _colors?.Disabled.Ink ?? Tone.Ink3
        : _colors?.Ink ?? (_state is ControlState.Hovered or ControlState.Pressed ? _plainInk.Hovered : _plainInk.Usual);

    // The icon of a disabled button is more transparent than its text.
    private SKColor PictureShade => IsDisabled ? SKColors.White.WithAlpha(140) : SKColors.White;

    private bool HasSteadyLight => _ignoresDisabled || _colors?.Hover != null;

    private SKColor LightColor => SKColors.White.WithAlpha((byte)(IsDisabled ? 0 : 158));

    /// <summary>Adds a body to a button. Without colours, the button has no background.</summary>
    /// <param name="depth">How far the button is raised; see <see cref="Depth"/>.</param>
    /// <param name="radius">The radius of the corners.</param>
    /// <param name="isLasting">Whether the button looks the same when it is disabled; for pictures.</param>
    internal static ButtonBody Give(Button button, ButtonColors? colors, float depth, float radius = Plate.Pill, bool isLasting = false)
    {
        var node = new Node("Body", button.Node).Stretch();
        var plate = node.Add(new Plate { Radius = radius, Color = SKColors.Transparent });
        (button.Target, button.Colors) = (plate, ControlColors.Unchanged);
        return node.Add(new ButtonBody(button, colors, depth, plate, isLasting));
    }

    /// <summary>Adds an icon. Single-colour icons get the colour of the button's text.</summary>
    public Image Icon(Node parent, string name, float size)
    {
        var icon = Pictures.Icon(parent, name, size);
        Color(icon);
        icon.Shade = PictureShade;
        _pictures.Add(icon);
        return icon;
    }

    /// <summary>Gives a graphic the colour of the button's text in all states.</summary>
    internal void Color(Graphic graphic)
    {
        graphic.In(Ink);
        _words.Add(graphic.Node.Get<ThemeTint>()!); // In() has added the component
    }

    /// <summary>Makes a plate on the button a light area, which is invisible while the button is disabled.</summary>
    internal void AddLightArea(Plate plate)
    {
        plate.Color = LightColor;
        _lights.Add(plate);
    }

    /// <summary>Shows a state at once, without an animation. The next state change of the button is animated from there.</summary>
    public void Show(ControlState state)
    {
        var (sink, light) = Take(state);
        _move?.Stop();
        Set(sink, light);
    }

    protected override void OnCreate() => _button.StateChanged += AnimateTo;

    protected override void OnEnable()
    {
        _state = _button.State;
        Set(0, 1);
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _move?.Stop();
    }

    private void AnimateTo(ControlState state)
    {
        var (sink, light) = Take(state);
        float fromSink = _pressDepth, fromLight = _light;
        if (sink == fromSink && light == fromLight) return;
        bool isDown = state == ControlState.Pressed;
        _move?.Stop();
        _move = Tween.Value(0, 1, isDown ? 0.06 : 0.12, way => Set(float.Lerp(fromSink, sink, way), float.Lerp(fromLight, light, Math.Min(1, way))), this)
            .Ease(fromSink > 0 && !isDown ? Easing.OutBack : Easing.OutQuad);
    }

    /// <summary>Applies the colours of a state, and returns how far the button moves down and how bright it is.</summary>
    private (float Sink, float Light) Take(ControlState state)
    {
        if (_state != state)
        {
            _state = state;
            Paint();
        }
        return state switch
        {
            ControlState.Pressed => (1, HasSteadyLight ? 1 : Dark),
            ControlState.Hovered => (0, HasSteadyLight ? 1 : Bright),
            _ => (0, 1),
        };
    }

    private void Set(float sink, float light)
    {
        (_pressDepth, _light) = (sink, light);
        float way = IsDisabled ? 0 : Math.Max(0, _depth - MinLip) * sink;
        Node.Offset = new Vector2(0, -way);
        _plate.Light = IsDisabled ? 1 : light;
        if (_plate.Lip.Width > 0) _plate.Lip = _plate.Lip with { Width = _depth - way };
    }

    protected override void Paint()
    {
        foreach (var words in _words) words.Color = Ink;
        foreach (var picture in _pictures) picture.Shade = PictureShade;
        foreach (var light in _lights) light.Color = LightColor;
        if (_colors == null) return;
        if (IsDisabled)
        {
            (_plate.Fill, _plate.Color) = (null, Tones.Of(_colors.Disabled.Face));
            (_plate.Lip, _plate.TopLine, _plate.Edge, _plate.Shadows) = (default, default, default, []);
        }
        else
        {
            var lip = Tones.Of(_colors.Lip);
            _plate.Fill = _colors.IsFlat ? null : new Gradient(Tones.Of(_colors.Light), Tones.Of(_colors.Face));
            bool isHovered = _state == ControlState.Hovered;
            _plate.Color = _colors.IsFlat ? Tones.Of(isHovered && !_ignoresDisabled && _colors.Hover is { } hover ? hover : _colors.Face) : SKColors.White;
            _plate.Lip = new Line(_depth, lip);
            _plate.TopLine = _colors.IsFlat ? default : new Line(2, SKColors.White.WithAlpha(71));
            // A pressed button has no room for a shadow, and its outline would look like a second
            // edge. In the dark theme, the outline stays, because nothing else is visible.
            bool isDown = _state == ControlState.Pressed;
            _plate.Edge = (!isDown || Tones.IsDark) && _colors.Edge is { } edge ? new Line(2, Tones.Of(edge)) : default;
            // Frames of pictures stay white under the mouse and get a larger shadow instead.
            _plate.Shadows = isDown || _depth == 0 || !_colors.HasShadow
                ? []
                : _colors.Hover == null ? Elevation.Below(lip) : isHovered && _ignoresDisabled ? Elevation.Middle : Elevation.Low;
        }
        Set(_pressDepth, _light);
    }
}
