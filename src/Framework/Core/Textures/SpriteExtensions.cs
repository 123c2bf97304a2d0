namespace Twinsight.Framework.Core;

/// <summary>Makes pictures of what servers and packages bring.</summary>
public static class SpriteExtensions
{
    /// <summary>How many pixels of the features' pictures make one unit of the world.</summary>
    public const float FeaturePixels = 300;

    /// <summary>The picture in these bytes; null when they are damaged, which the log tells.</summary>
    /// <param name="isPvr">Whether they are a <see cref="PVRImage"/>, else a PNG or JPEG.</param>
    /// <param name="pixelsPerUnit">How many of its pixels make one unit of the world.</param>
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

/// <summary>How a picture is stored in a package: as a PNG or JPEG, or as a <see cref="PVRImage"/>.</summary>
public enum QvrTextureType { Standard = 0, ETC = 1 }
