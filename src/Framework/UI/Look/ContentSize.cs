namespace Twinsight.Framework.UI.Look;

/// <summary>Makes a node wish to be as large as a row or column inside it, which it does not arrange itself.</summary>
public sealed class ContentSize(Arranger content) : Component, ISized
{
    public Vector2 PreferredSize(float width) => content.PreferredSize;
}
