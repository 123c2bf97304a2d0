namespace Twinsight.Framework.Core;

/// <summary>Creates textures from downloaded or packed files.</summary>
public static class SpriteExtensions
{
    /// <summary>The pixels per world unit of the features' pictures.</summary>
    public const float FeaturePixels = 300;

    /// <summary>Creates a texture. If the bytes are damaged, logs an error and returns null.</summary>
    /// <param name="isPvr">Whether the bytes are a <see cref="PVRImage"/>; otherwise they are a PNG or JPEG.</param>
    /// <param name="pixelsPerUnit">How many pixels of the picture make one world unit.</param>
    public static Texture? ToSprite(this byte[] bytes, bool isPvr, float pixelsPerUnit = 100)
    {
        try
        {
            return isPvr
                ? new Texture(new PVRImage(bytes).LoadIntoTexture().Image) { PixelsPerUnit = pixelsPerUnit }
                : Texture.DecodeWhenDrawn(bytes, pixelsPerUnit);
        }
        catch (Exception e) when (e is InvalidDataException or NotSupportedException)
        {
            Log.Error("A picture from a package can't be shown.", e);
            return null;
        }
    }
}

/// <summary>The format of a picture in a package: PNG or JPEG (Standard), or <see cref="PVRImage"/> (ETC).</summary>
public enum QvrTextureType { Standard = 0, ETC = 1 }
