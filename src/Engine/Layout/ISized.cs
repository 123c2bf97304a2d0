namespace Twinsight.Engine;

/// <summary>A graphic that knows how large it would like to be, so that rows, columns and fitters can make room for it.</summary>
/// <remarks>When the answer changes it tells <see cref="Layout.Request"/> with its node.</remarks>
public interface ISized
{
    /// <summary>The size that it needs when it may be so wide; infinity asks for one line, or the natural size.</summary>
    Vector2 PreferredSize(float width);

    /// <summary>How narrow it can get before it no longer looks right; its neighbours give way first.</summary>
    float LeastWidth => 0;
}
