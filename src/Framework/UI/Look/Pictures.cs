namespace Twinsight.Framework.UI.Look;

/// <summary>Puts icons on a screen, each as large as it is told, whatever row it stands in.</summary>
public static class Pictures
{
    // These have colours of their own that the dark theme could not show.
    private static readonly string[] WithDarkForm = ["life-lost", "star-off", "token-none"];

    // Whoever reads from right to left knows these the same way round; and the game's mark winks with the same eye everywhere.
    private static readonly string[] NeverMirrored = ["app-icon", "check", "clock", "clock-color", "coin", "logo", "music", "no-wifi", "play", "search", "shield", "sleep", "video"];

    /// <summary>An icon of one colour, such as "gear", in ink unless another colour is said; or one that has its own colours and keeps them.</summary>
    public static Image Icon(Node parent, string name, float size, ThemeColor? color = null)
    {
        var node = new Node(name, parent) { Size = new Vector2(size) };
        node.Add(new LayoutItem { MinWidth = size, MinHeight = size, PreferredWidth = size, PreferredHeight = size });
        var image = node.Add(new Image { Fit = PictureFit.Inside });
        image.ShowIcon(name);
        return image.In(color ?? Tone.Ink);
    }

    /// <summary>Shows another icon, in the form that the theme asks for.</summary>
    public static void ShowIcon(this Image image, string name)
    {
        if (!WithDarkForm.Contains(name))
        {
            image.Node.Get<IconForm>()?.Remove();
            image.Picture = Icons.Get(name);
        }
        else if (image.Node.Get<IconForm>() is { } form) form.Name = name;
        else image.Node.Add(new IconForm(image, name));
        if (NeverMirrored.Contains(name) && image.Node.Get<LocalizedRectNode>() == null) image.Node.Add(new LocalizedRectNode());
        image.Node.Get<Toned>()?.Renew();
    }

    /// <summary>Whether an icon has one colour, which has to be given to it.</summary>
    internal static bool IsTinted(string name) => Icons.Get(name) is FlatPicture { IsTintable: true };
}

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
