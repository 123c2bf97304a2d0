namespace Twinsight.Framework.Core;

/// <summary>Other names for what turns PVR pictures into textures.</summary>
public static class PVRImageExt
{
    /// <summary>The texels are always read where they lie in the file.</summary>
    public static Texture LoadIntoTextureUsingIntPtr(this PVRImage image) => image.LoadIntoTexture();

    /// <inheritdoc cref="LoadIntoTextureUsingIntPtr(PVRImage)"/>
    public static void LoadIntoTextureUsingIntPtr(this PVRImage image, Texture texture) => image.LoadIntoTexture(texture);
}
