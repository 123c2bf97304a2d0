namespace Twinsight.Framework.UI.Screens;

/// <summary>Keeps the node's height the same on the screen.</summary>
public sealed class UiElementsResolutionDependedObject : ResolutionDepended
{
    private float _height;

    protected override void Measure() => _height = Node.Height;

    protected override void Apply(float scale) => Node.Height = _height / scale;
}
