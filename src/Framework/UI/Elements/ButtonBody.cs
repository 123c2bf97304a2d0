namespace Twinsight.Framework.UI.Elements;

/// <summary>What moves when a button is pressed: the plate that sinks onto its lip, with everything on it.</summary>
public sealed class ButtonBody : ThemePainter
{
    private const float Bright = 1.06f, Dark = 0.96f, LeastLip = 1;

    private readonly Button _button;
    private readonly Plate _plate;
    private readonly List<Toned> _words = [];
    private readonly List<Image> _pictures = [];
    private readonly List<Plate> _lights = [];
    private readonly bool _isLasting;
    private float _depth;
    private ButtonColors? _colors;
    private Tween? _move;
    private float _sink, _light = 1;
    private ControlState _state;
    private (ThemeColor Usual, ThemeColor Hovered) _plainInk = (Tone.Ink2, Tone.Ink);

    private ButtonBody(Button button, ButtonColors? colors, float depth, Plate plate, bool isLasting) =>
        (_button, _colors, _depth, _plate, _isLasting) = (button, colors, depth, plate, isLasting);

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

    /// <summary>The colour of the words on a button without a body, and under the mouse.</summary>
    public (ThemeColor Usual, ThemeColor Hovered) PlainInk
    {
        set
        {
            _plainInk = value;
            Paint();
        }
    }

    /// <summary>How far the button stands above the ground; with 0 it lies there without a lip or a shadow.</summary>
    public float Depth
    {
        set
        {
            if (_depth == value) return;
            _depth = value;
            Paint();
        }
    }

    private bool IsDisabled => _state == ControlState.Disabled && !_isLasting;

    // Without a body only the words can show that the mouse is there.
    private ThemeColor Ink => IsDisabled ? _colors?.Disabled.Ink ?? Tone.Ink3
        : _colors?.Ink ?? (_state is ControlState.Hovered or ControlState.Pressed ? _plainInk.Hovered : _plainInk.Usual);

    // A disabled button's icon steps back behind its words.
    private SKColor PictureShade => IsDisabled ? SKColors.White.WithAlpha(140) : SKColors.White;

    private bool HasSteadyLight => _isLasting || _colors?.Hover != null;

    private SKColor LightColor => SKColors.White.WithAlpha((byte)(IsDisabled ? 0 : 158));

    /// <summary>Gives a button a body; without colours it is as flat as a text.</summary>
    /// <param name="depth">How far the button stands above the ground.</param>
    /// <param name="radius">Of its corners.</param>
    /// <param name="isLasting">Whether it looks the same when it can't be pressed, as a picture does.</param>
    internal static ButtonBody Give(Button button, ButtonColors? colors, float depth, float radius = Plate.Pill, bool isLasting = false)
    {
        var node = new Node("Body", button.Node).Stretch();
        var plate = node.Add(new Plate { Radius = radius, Color = SKColors.Transparent });
        (button.Target, button.Colors) = (plate, ControlColors.Unchanged);
        return node.Add(new ButtonBody(button, colors, depth, plate, isLasting));
    }

    /// <summary>Puts an icon on the button, in the colour of its words if it has none of its own.</summary>
    public Image Icon(Node parent, string name, float size)
    {
        var icon = Pictures.Icon(parent, name, size);
        Color(icon);
        icon.Shade = PictureShade;
        _pictures.Add(icon);
        return icon;
    }

    /// <summary>Lets a graphic take the colour of the button's words, also while it is disabled.</summary>
    internal void Color(Graphic graphic)
    {
        graphic.In(Ink);
        _words.Add(graphic.Node.Get<Toned>()!); // the line above gave it one
    }

    /// <summary>Makes a plate on the button a lighter part of it, which is gone while the button is disabled.</summary>
    internal void Lighten(Plate plate)
    {
        plate.Color = LightColor;
        _lights.Add(plate);
    }

    /// <summary>Shows a state at once; the button's own next change goes on from there.</summary>
    public void Show(ControlState state)
    {
        var (sink, light) = Take(state);
        _move?.Stop();
        Set(sink, light);
    }

    protected override void OnCreate() => _button.StateChanged += Follow;

    protected override void OnEnable()
    {
        _state = _button.IsInteractable ? ControlState.Normal : ControlState.Disabled;
        Set(0, 1);
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _move?.Stop();
    }

    private void Follow(ControlState state)
    {
        var (sink, light) = Take(state);
        float fromSink = _sink, fromLight = _light;
        if (sink == fromSink && light == fromLight) return;
        bool isDown = state == ControlState.Pressed;
        _move?.Stop();
        _move = Tween.Value(0, 1, isDown ? 0.06 : 0.12, way => Set(float.Lerp(fromSink, sink, way), float.Lerp(fromLight, light, Math.Min(1, way))), this)
            .Ease(fromSink > 0 && !isDown ? Easing.OutBack : Easing.OutQuad);
    }

    /// <summary>Takes a state's colours on and says how deep and how bright the button is in it.</summary>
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
        (_sink, _light) = (sink, light);
        float way = IsDisabled ? 0 : Math.Max(0, _depth - LeastLip) * sink;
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
            _plate.Color = _colors.IsFlat ? Tones.Of(isHovered && !_isLasting && _colors.Hover is { } hover ? hover : _colors.Face) : SKColors.White;
            _plate.Lip = new Line(_depth, lip);
            _plate.TopLine = _colors.IsFlat ? default : new Line(2, SKColors.White.WithAlpha(71));
            // What is pressed down has no room for a shadow, nor for a line that would look like a second lip. In the dark that line is all there is to see.
            bool isDown = _state == ControlState.Pressed;
            _plate.Edge = (!isDown || Tones.IsDark) && _colors.Edge is { } edge ? new Line(2, Tones.Of(edge)) : default;
            // A picture's frame keeps its white and comes forward instead.
            _plate.Shadows = isDown || _depth == 0 || !_colors.HasShadow
                ? []
                : _colors.Hover == null ? Elevation.Below(lip) : isHovered && _isLasting ? Elevation.Middle : Elevation.Low;
        }
        Set(_sink, _light);
    }
}
