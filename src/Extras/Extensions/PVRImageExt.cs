namespace Twinsight.Framework.Core;

/// <summary>Alternative names for the methods that convert PVR images to textures.</summary>
public static class PVRImageExt
{
    /// <summary>Does the same as LoadIntoTexture, which always reads the pixels without copying the file's data.</summary>
    public static Texture LoadIntoTextureUsingIntPtr(this PVRImage image) => image.LoadIntoTexture();

    /// <inheritdoc cref="LoadIntoTextureUsingIntPtr(PVRImage)"/>
    public static void LoadIntoTextureUsingIntPtr(this PVRImage image, Texture texture) => image.LoadIntoTexture(texture);
}
