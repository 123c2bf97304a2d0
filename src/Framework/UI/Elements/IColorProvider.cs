namespace Twinsight.Framework.UI.Elements;

/// <summary>Something whose colour others can take over.</summary>
public interface IColorProvider
{
    SKColor GetColor { get; }
}
