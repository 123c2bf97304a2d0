using Twinsight.Engine;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Look;

/// <summary>Keeps the graphic on its node in a colour of the theme.</summary>
public sealed class Toned(Tone tone) : Component
{
    private Tone _tone = tone;

    public Tone Tone
    {
        get => _tone;
        set
        {
            _tone = value;
            Apply();
        }
    }

    protected override void OnEnable()
    {
        ThemeManager.OnThemeChanged += Apply;
        Apply();
    }

    protected override void OnDisable() => ThemeManager.OnThemeChanged -= Apply;

    private void Apply()
    {
        if (Node?.Get<Graphic>() is { } graphic) graphic.Color = Tones.Of(_tone);
    }
}
