namespace Twinsight;

/// <summary>Fades texts.</summary>
public static class TextExt
{
    /// <param name="alpha">From 0 to 1.</param>
    public static void SetAlpha(this Text text, float alpha) => text.Color = text.Color.WithAlpha(ImageExt.ToByte(alpha));
}
