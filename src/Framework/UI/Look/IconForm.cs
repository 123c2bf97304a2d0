namespace Twinsight.Framework.UI.Look;

/// <summary>Shows an icon that has a light and a dark form.</summary>
internal sealed class IconForm(Image image, string name) : ThemePainter
{
    private string _name = name;

    public string Name
    {
        set
        {
            _name = value;
            Paint();
        }
    }

    protected override void Paint() => image.Picture = Icons.Get(Tones.IsDark ? _name + "-dark" : _name);
}
