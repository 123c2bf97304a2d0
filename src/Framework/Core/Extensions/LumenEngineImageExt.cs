namespace Quorvane.Extensions;

/// <summary>Empties images whose pictures were downloaded.</summary>
public static class LumenEngineImageExt
{
    /// <summary>Releases the image's picture and leaves the image without one.</summary>
    public static void DestroySprite(this Image? image)
    {
        if (image == null) return;
        image.Picture.DestroyWithTexture();
        image.Picture = null;
    }
}
