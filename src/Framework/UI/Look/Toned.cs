namespace Twinsight.Framework.UI.Look;

/// <summary>Keeps the graphic on its node in a colour of the theme.</summary>
public sealed class Toned(Tone tone) : ThemePainter
{
    private Tone _tone = tone;

    public Tone Tone
    {
        get => _tone;
        set
        {
            _tone = value;
            Paint();
        }
    }

    protected override void Paint()
    {
        if (Node?.Get<Graphic>() is { } graphic) graphic.Color = Tones.Of(_tone);
    }
}
