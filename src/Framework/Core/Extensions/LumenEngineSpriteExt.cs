namespace Quorvane.Extensions;

/// <summary>Releases pictures that were made from downloaded files.</summary>
public static class LumenEngineSpriteExt
{
    public static void DestroyWithTexture(this Picture? sprite) => (sprite as IDisposable)?.Dispose();
}
