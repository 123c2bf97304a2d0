using Twinsight.Engine;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Look;

/// <summary>Shows an icon that has a light and a dark form.</summary>
internal sealed class IconForm(Image image, string name) : Component
{
    private string _name = name;

    public string Name
    {
        set
        {
            _name = value;
            Apply();
        }
    }

    protected override void OnEnable()
    {
        ThemeManager.OnThemeChanged += Apply;
        Apply();
    }

    protected override void OnDisable() => ThemeManager.OnThemeChanged -= Apply;

    private void Apply() => image.Picture = Icons.Get(Tones.IsDark ? _name + "-dark" : _name);
}
