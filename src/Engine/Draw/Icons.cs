namespace Twinsight.Engine;

/// <summary>The icons in the program's folder "icons". Each is read when it is first requested.</summary>
/// <remarks>An icon of a single colour is loaded as white, so that it takes the colour of its image.</remarks>
public static class Icons
{
    private static readonly Dictionary<string, Picture?> Cache = [];

    /// <summary>Returns the icon with a name such as "gear"; null, which draws nothing, when there is none.</summary>
    public static Picture? Get(string name)
    {
        if (Cache.TryGetValue(name, out var icon)) return icon;
        try
        {
            using var file = File.OpenRead(Path.Combine(AppContext.BaseDirectory, "icons", name + ".svg"));
            icon = FlatPicture.Read(file, tintable: true);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or System.Xml.XmlException)
        {
            Log.Error($"The icon '{name}' is missing or damaged; nothing is shown in its place.", e);
        }
        return Cache[name] = icon;
    }

    /// <summary>Paints an icon to pixels, for use outside the window; fully transparent when there is no such icon.</summary>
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
