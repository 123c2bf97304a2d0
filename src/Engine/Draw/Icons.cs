namespace Twinsight.Engine;

/// <summary>The icons in the program's folder "icons", each read once, when it is first asked for.</summary>
/// <remarks>An icon of one colour is white here and takes the colour that its image is given.</remarks>
public static class Icons
{
    private static readonly Dictionary<string, Picture?> Known = [];

    /// <summary>The icon of a name such as "gear"; null, which shows as nothing, when there is none.</summary>
    public static Picture? Get(string name)
    {
        if (Known.TryGetValue(name, out var icon)) return icon;
        try
        {
            using var file = File.OpenRead(Path.Combine(AppContext.BaseDirectory, "icons", name + ".svg"));
            icon = FlatPicture.Read(file, tintable: true);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or System.Xml.XmlException)
        {
            Log.Error($"There is no usable icon '{name}'; nothing is shown in its place.", e);
        }
        return Known[name] = icon;
    }

    /// <summary>An icon as pixels that the desktop can show too; nothing but transparency when there is none.</summary>
    public static SKBitmap Paint(string name, int size)
    {
        var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        bitmap.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint();
        if (Get(name) is { } icon) icon.Draw(canvas, new SKRect(0, 0, icon.Size.X, icon.Size.Y), new SKRect(0, 0, size, size), paint);
        return bitmap;
    }
}
