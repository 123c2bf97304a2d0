using System.Numerics;
using SkiaSharp;
using Twinsight.Engine;
using Twinsight.Framework.UI.Look;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Elements;

/// <summary>What moves when a button is pressed: the plate that sinks onto its lip, with everything on it.</summary>
public sealed class ButtonBody : Component
{
    private const float Bright = 1.06f, Dark = 0.96f, LeastLip = 1;

    private readonly Button _button;
    private readonly ButtonColors? _colors;
    private readonly float _lip;
    private readonly Plate _plate;
    private readonly List<Toned> _words = [];
    private readonly List<Image> _pictures = [];
    private readonly List<Plate> _lights = [];
    private Tween? _move;
    private float _sink, _light = 1;
    private bool _isDisabled;

    private ButtonBody(Button button, ButtonColors? colors, float lip, Plate plate) => (_button, _colors, _lip, _plate) = (button, colors, lip, plate);

    /// <summary>Gives a button a body; without colours it is as flat as a text.</summary>
    /// <param name="lip">How far the button stands above the ground.</param>
    internal static ButtonBody Give(Button button, ButtonColors? colors, float lip, float radius = Plate.Pill)
    {
        var node = new Node("Body", button.Node).Stretch();
        var plate = node.Add(new Plate { Radius = radius });
        (button.Target, button.Colors) = (plate, ControlColors.Unchanged);
        return node.Add(new ButtonBody(button, colors, lip, plate));
    }

    /// <summary>Lets a text or icon take the colour of the button's words, also while it is disabled.</summary>
    internal void Ink(Graphic graphic)
    {
        var words = graphic.Node.Get<Toned>() ?? graphic.Node.Add(new Toned(InkTone));
        words.Tone = InkTone;
        _words.Add(words);
    }

    /// <summary>Lets a coloured picture fade while the button is disabled.</summary>
    internal void Fade(Image picture) => _pictures.Add(picture);

    /// <summary>Makes a plate on the button a lighter part of it, which is gone while the button is disabled.</summary>
    internal void Light(Plate plate)
    {
        plate.Color = LightColor;
        _lights.Add(plate);
    }

    private Tone InkTone => _isDisabled ? Tone.Ink3 : _colors?.Ink ?? Tone.Ink2;

    private SKColor LightColor => SKColors.White.WithAlpha((byte)(_isDisabled ? 0 : 158));

    protected override void OnCreate() => _button.StateChanged += Follow;

    protected override void OnEnable()
    {
        ThemeManager.OnThemeChanged += Paint;
        _isDisabled = !_button.Interactable;
        Paint();
    }

    protected override void OnDisable()
    {
        ThemeManager.OnThemeChanged -= Paint;
        _move?.Stop();
        Set(0, 1);
    }

    private void Follow(ControlState state)
    {
        if (_isDisabled != (state == ControlState.Disabled))
        {
            _isDisabled = !_isDisabled;
            Paint();
        }
        bool isDown = state == ControlState.Pressed;
        float sink = isDown ? 1 : 0, light = isDown ? Dark : state == ControlState.Hovered ? Bright : 1;
        float fromSink = _sink, fromLight = _light;
        if (sink == fromSink && light == fromLight) return;
        _move?.Stop();
        bool isRelease = !isDown && fromSink > 0;
        _move = Tween.Value(0, 1, isDown ? 0.06 : 0.12, way => Set(float.Lerp(fromSink, sink, way), float.Lerp(fromLight, light, Math.Min(1, way))), this)
            .Ease(isRelease ? Easing.OutBack : Easing.OutQuad);
    }

    private void Set(float sink, float light)
    {
        (_sink, _light) = (sink, light);
        if (_isDisabled || _colors == null)
        {
            (sink, light) = (0, 1);
            if (_colors == null) _plate.Node.Need<Group>().Alpha = 1 - _sink * 0.3f;
        }
        float depth = Math.Max(0, _lip - LeastLip) * sink;
        Node.Offset = new Vector2(0, -depth);
        _plate.Light = light;
        if (_plate.Lip.Width > 0) _plate.Lip = _plate.Lip with { Width = Math.Max(LeastLip, _lip - depth) };
    }

    private void Paint()
    {
        foreach (var words in _words) words.Tone = InkTone;
        foreach (var picture in _pictures) picture.Shade = _isDisabled ? SKColors.White.WithAlpha(140) : SKColors.White;
        foreach (var light in _lights) light.Color = LightColor;
        if (_colors == null) _plate.Color = SKColors.Transparent;
        else if (_isDisabled) Dress(null, Tones.Well, default, default, default, []);
        else if (_colors == ButtonColors.Surface)
            Dress(null, Tones.Surface, new Line(_lip, Tones.Lip), default, new Line(2, Tones.Line), Elevation.Below(Tones.Lip));
        else
        {
            var lip = Tones.Of(_colors.Lip);
            Dress(new Gradient(Tones.Of(_colors.Light), Tones.Of(_colors.Face)), SKColors.White, new Line(_lip, lip),
                new Line(2, SKColors.White.WithAlpha(71)), default, Elevation.Below(lip));
        }
        Set(_sink, _light);
    }

    private void Dress(Gradient? fill, SKColor color, Line lip, Line topLine, Line edge, Shadow[] shadows) =>
        (_plate.Fill, _plate.Color, _plate.Lip, _plate.TopLine, _plate.Edge, _plate.Shadows) = (fill, color, lip, topLine, edge, shadows);
}
