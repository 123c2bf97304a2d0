namespace Twinsight.Framework.UI.Look;

/// <summary>Creates icons of a fixed size.</summary>
public static class Pictures
{
    // These icons have colours that don't suit the dark theme.
    private static readonly string[] WithDarkForm = ["life-lost", "star-off", "token-none"];

    // These icons look the same in right-to-left languages.
    private static readonly string[] NeverMirrored = ["app-icon", "check", "clock", "clock-color", "coin", "logo", "music", "no-wifi", "play", "search", "shield", "sleep", "video"];

    /// <summary>Creates an icon. Single-colour icons, such as "gear", get the given colour or that of texts; all others keep their own.</summary>
    public static Image Icon(Node parent, string name, float size, ThemeColor? color = null)
    {
        var node = new Node(name, parent) { Size = new Vector2(size) };
        node.Add(new LayoutItem { MinWidth = size, MinHeight = size, PreferredWidth = size, PreferredHeight = size });
        var image = node.Add(new Image { Fit = PictureFit.Inside });
        image.ShowIcon(name);
        return image.In(color ?? Tone.Ink);
    }

    /// <summary>Changes the icon, and selects its version for the current theme.</summary>
    public static void ShowIcon(this Image image, string name)
    {
        if (!WithDarkForm.Contains(name))
        {
            image.Node.Get<ThemedIcon>()?.Remove();
            image.Picture = Icons.Get(name);
        }
        else if (image.Node.Get<ThemedIcon>() is { } form) form.Name = name;
        else image.Node.Add(new ThemedIcon(image, name));
        if (NeverMirrored.Contains(name) && image.Node.Get<LocalizedRectNode>() == null) image.Node.Add(new LocalizedRectNode());
        image.Node.Get<ThemeTint>()?.Reapply();
    }

    /// <summary>Whether an icon has a single colour that can be changed.</summary>
    internal static bool IsTinted(string name) => Icons.Get(name) is FlatPicture { IsTintable: true };
}

/// <summary>Switches an icon between its light and dark version.</summary>
internal sealed class ThemedIcon(Image image, string name) : ThemePainter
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
